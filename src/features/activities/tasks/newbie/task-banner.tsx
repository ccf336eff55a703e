/*
 * Builds a banner with words, plate and icon chosen by kind, and plays it once over the given
 * parent. The node is returned so that the caller can destroy it early, for instance when another
 * banner takes its place.
 */
import {
  build,
  delay,
  easings,
  fadeOut,
  Label,
  type Node,
  removeSelf,
  Sprite,
  scaleTo,
  sequence,
} from '#engine';
import { Panel, Sparkles, text } from '#ui';
import { Glow } from '../looks.tsx';

const BANNERS = {
  start: { words: '任务开始', plate: 'task-plate', icon: 'locate' },
  receive: { words: '接到新任务', plate: 'task-plate', icon: 'icon-tasks' },
  finish: { words: '任务完成', plate: 'task-plate-gold', icon: 'icon-gift' },
};

export type BannerKind = keyof typeof BANNERS;

/** Announces over the room that a newbie task begins or is done. The banner removes itself. */
export function showTaskBanner(parent: Node, kind: BannerKind) {
  const { words, plate, icon } = BANNERS[kind];
  const banner = build(
    <Panel name="taskBanner" picture={plate} width={380} height={84} y={70} scale={0}>
      <Glow size={200} x={-170} />
      <Sprite picture={icon} width={104} height={104} x={-170} y={4} />
      <Label {...text.gold} string={words} size={44} x={34} y={2} />
      <Sparkles count={5} width={380} height={90} />
    </Panel>,
  );
  // The panel is built at scale 0 and is invisible until this runs. It grows for 0.35 seconds,
  // stays for 1 and fades for 0.3, so it is gone after 1.65.
  parent
    .addChild(banner)
    .run(sequence(scaleTo(0.35, 1, easings.back.out), delay(1), fadeOut(0.3), removeSelf()));
  return banner;
}
