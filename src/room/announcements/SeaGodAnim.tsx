/*
 * Pops up a banner with a player's sea title on a ribbon between two medals and the name beneath.
 * The init method fills the texts and builds the medals, as their look depends on the title. The
 * enter method scales up the whole banner and, more slowly, the ribbon inside it.
 */
import { build, easings, Label, type Node, Sprite, scaleTo, screen } from '#engine';
import { sliceName } from '#framework';
import { Panel, TitleRibbon, text } from '#ui';
import type { GodPlayer } from '../messages/players.ts';
import { Banner } from './banner.ts';
import { seaTitleName, TitleMedal } from './sea-titles.tsx';

/** Announces a top-ranked player who enters the room. */
export class SeaGodAnim extends Banner {
  override seconds = 3;
  title!: Label;
  userName!: Label;
  ribbon!: Node;

  init({ title, userName }: GodPlayer): this {
    this.title.string = seaTitleName(title);
    // Adds two medals on each call, so init is meant to run once per banner. As children of the
    // ribbon they grow with it.
    for (const x of [-270, 270]) this.ribbon.addChild(build(<TitleMedal title={title} size={150} x={x} />));
    this.userName.string = `${sliceName(userName, 16)} 入场`;
    return this;
  }

  override enter() {
    const { node, ribbon } = this;
    node.scale = 0.3;
    node.run(scaleTo(0.4, 1, easings.back.out));
    // The ribbon's scale multiplies with the banner's, so it unfolds visibly later than the plate.
    ribbon.scale = 0;
    ribbon.run(scaleTo(0.6, 1, easings.back.out));
  }
}

export default screen(SeaGodAnim, (_, part) => (
  <node>
    <Sprite picture="halo" width={900} height={420} color={0xffc531} opacity={200} />
    <Sprite picture="rays" width={520} height={520} color={0xffe27a} opacity={150} />
    <Panel picture="purse" width={600} height={80} y={-60} />
    <Label {...text.heading} ref={part.userName} size={36} y={-58} fit={540} />
    <TitleRibbon nodeRef={part.ribbon} width={460} y={46} titleRef={part.title} />
  </node>
));
