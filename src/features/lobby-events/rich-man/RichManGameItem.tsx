/*
 * Draws one level of the rich-man event and starts a game on it. The event popup clones a card per
 * level and calls `init` with the level and itself. A press on the button then opens the level's
 * board, handing over the balance that the event popup holds at that moment, and the popup's
 * `getData` serves to bring it up to date again.
 */
import { build, Component, easings, forever, Label, moveBy, type Node, Sprite, screen } from '#engine';
import { newBuryingPoint, Popup } from '#framework';
import { Glory, ItemIcon, PushButton, parseAwards, propById, text } from '#ui';
import type { RichManLevel } from './endpoints.ts';
import { lookOf } from './looks.tsx';

const TOP_LEVEL = 3;

/** What a card needs of the event's popup. */
interface CardOwner extends Component {
  userCoin: number;
  userScore: number;
  getData(): void;
}

/** A level's card in the event popup. */
export class RichManGameItem extends Component {
  card!: Sprite;
  building!: Sprite;
  title!: Label;
  bestName!: Label;
  condition!: Label;
  cornerTip!: Node;
  private level?: RichManLevel;
  private owner?: CardOwner;

  /**
   * Call it once per card: it adds an icon and starts an endless animation, and removes neither.
   * The event popup builds new cards for new data.
   */
  init(level: RichManLevel, owner: CardOwner) {
    this.level = level;
    this.owner = owner;
    const { card, building, title, outline } = lookOf(level.seq);
    this.card.picture = card;
    this.building.picture = building;
    this.title.string = title;
    this.title.outline = { color: outline, width: 7 };
    this.cornerTip.active = level.seq === TOP_LEVEL;
    this.condition.string = `≥${level.coin}`;
    // A higher level bobs more slowly: level 1 takes 1.2 seconds each way, level 3 takes 1.6, so
    // neighbours don't move in step.
    const bob = (height: number) => moveBy(1 + level.seq / 5, 0, height, easings.sine.inOut);
    this.building.node.run(forever(bob(6), bob(-6)));
    const [best] = parseAwards(level.bestReward);
    // Without a readable best prize the card goes without name and icon, but can still be played.
    if (!best) return;
    this.bestName.string = propById(best.propId).name;
    this.node.addChild(build(<ItemIcon propId={best.propId} size={63} x={-68} y={-22} />));
  }

  startGame() {
    const { level, owner } = this;
    if (!level || !owner) return;
    newBuryingPoint('A_VELQUIN0114000143', { classify: level.seq });
    Popup('RichManPlayPop').show(
      (pop) => {
        pop.init(level.id, level.seq, level.coin);
        // The board popup starts with a balance of 0, and reads its own only when the account
        // refreshes. Without this line it would show no coins, and offer 0 games for "一键领取".
        pop.setUserInfo(owner.userCoin, owner.userScore);
      },
      owner.whileValid(() => owner.getData()),
    );
  }
}

export default screen(RichManGameItem, (item, part) => (
  <node width={244} height={310}>
    <Sprite ref={part.card} width={244} height={310} />
    <Glory size={200} y={56} opacity={130} />
    <Sprite ref={part.building} width={104} height={104} y={54} />
    <Label {...text.title} ref={part.title} size={30} y={124} />
    <Label {...text.hint} string="最高可得" size={17} color={0xffffff} anchorX={0} x={-28} y={-10} />
    <Label {...text.gold} ref={part.bestName} size={23} anchorX={0} x={-30} y={-35} fit={138} />
    <Sprite picture="rich_man_coin" width={28} height={28} x={-20} y={-66} />
    <Label {...text.count} ref={part.condition} anchorX={0} x={-2} y={-66} />
    <PushButton text="开始挑战" click={() => item.startGame()} width={196} height={66} y={-115} />
    <node nodeRef={part.cornerTip} x={96} y={132} rotation={15}>
      <Sprite picture="badge" width={62} height={62} />
      <Label {...text.count} string="超值" size={19} outline={{ color: 0x8f0d2c, width: 4 }} />
    </node>
  </node>
));
