import { Component, easings, Label, Sprite, scaleTo, screen } from '#engine';
import { text } from '#ui';

declare module '#src/platform/rooms/scene-manager.ts' {
  interface RoomData {
    /** The grand match's score bonus: "a#b#c#d" adds c for every full b levels above level a, up to d. */
    batteryRate?: string;
  }
}

/** The bonus in whole percent; 0 or less if there is none or the rule is malformed. */
function bonusPercent(level: number, rule: string) {
  const [from = 0, step = 0, gain = 0, most = 0] = rule.split('#').map(Number);
  return level > from ? Math.round(100 * Math.min(Math.floor((level - from) / step) * gain, most)) : 0;
}

/** The score bonus that the cannon's level earns in the grand match. */
export class FightScoreAdd extends Component {
  label!: Label;

  show(level: number, rule = '') {
    const { node } = this;
    const percent = bonusPercent(level, rule);
    node.active = percent > 0;
    if (!node.active) return;
    this.label.string = `${percent}%`;
    node.stopActions();
    node.scale = 1.5;
    node.run(scaleTo(0.25, 1, easings.back.out));
  }
}

export const FightScoreBadge = screen(FightScoreAdd, (_, part) => (
  <Sprite picture="round-gold" width={66} height={69} y={60} active={false}>
    <Label {...text.count} string="加分" size={16} y={15} />
    <Label {...text.count} name="label" ref={part.label} size={24} y={-6} fit={58} />
  </Sprite>
));
