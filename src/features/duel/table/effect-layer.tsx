/*
 * Plays the duel's passing effects: coins, banners, explosions and the split screen. Nearly all
 * are built on the spot and handed to playEffect or to a component that plays them, so they can
 * overlap without sharing state. The exception is the split, a single node kept from
 * showScreenSplit until hideScreenSplit. Callers that need to go on after an effect pass a
 * callback, as with the winner banner.
 */
import {
  build,
  Component,
  call,
  Digits,
  delay,
  easings,
  fadeIn,
  fadeOut,
  forever,
  Label,
  moveTo,
  Node,
  type Point,
  pictures,
  rotateBy,
  Sprite,
  scaleTo,
  sequence,
  together,
  world,
} from '#engine';
import { gx, Sound } from '#framework';
import { Burst } from '#src/room/awards/burst.ts';
import { BIG_SCALE, TextsLayer } from '#src/room/awards/labels.tsx';
import { BLAST_PICTURES, Blast } from '#src/room/weapons/blast.tsx';
import { colors, FittedPicture } from '#ui';
import type { Side, WinnerType } from '../constants.ts';
import { bannerText, Light, LOOKS, playEffect } from '../looks.tsx';
import type { DuelAwardPlayer } from '../messages.ts';

const CENTRE = { x: 0, y: 0 };
const BURST_COINS = 16;
/** Pictures to preload: they show too briefly to be loaded on demand. */
const PICTURES = [
  ...BLAST_PICTURES,
  ...['band', 'beam', 'bullet-red', 'bullet-blue', 'slash', 'split', 'crown-1', 'crown-2', 'crown-3'].map(
    (name) => `duel-${name}`,
  ),
];

const { back, quad, quint } = easings;

/** The space for an amount over a seat, between the player's totals and the panels in the middle. */
const PAYOUT_WIDTH = 232;

/** The payout labels stay on this layer, since the duel has no award manager. */
class DuelTextsLayer extends TextsLayer {
  override createObject(...params: Parameters<TextsLayer['createObject']>) {
    const item = super.createObject(...params);
    // The big label is shown enlarged by BIG_SCALE, so its own limit is divided by it to come out
    // at PAYOUT_WIDTH on the table.
    if (item) item.label.fit = PAYOUT_WIDTH / BIG_SCALE;
    return item;
  }

  protected override get bigLabelParent() {
    return this.node;
  }
}

/** Everything that plays over the table: banners, explosions and the payout. */
export class DuelEffectLayer extends Component {
  private textsLayer!: DuelTextsLayer;
  private screenSplit: Node | undefined;

  override onLoad() {
    this.node.keepsTime = true;
    this.textsLayer = this.node.addChild(new Node('texts'), 1).addComponent(DuelTextsLayer);
    // Nothing waits for these pictures, hence the empty callback.
    for (const picture of PICTURES) pictures.load(picture, () => {});
  }

  private get worldOverview() {
    return gx.ControlManager?.menuLayer?.worldOverview;
  }

  // Coins

  flyBoomCoins(from: Point, to: Point, done?: () => void) {
    // The burst's node carries the coins as its children. It waits 0.8 seconds, the 0.6 of the
    // scatter and the 0.2 of the pause, and then travels for 0.5 while the coins gather at its
    // middle. Changing one of these times means changing its counterpart below, or the coins won't
    // meet at the target.
    const burst = playEffect(
      this.node,
      <node {...from} />,
      delay(0.8),
      moveTo(0.5, to.x, to.y, quad.in),
      call(() => done?.()),
    );
    for (let i = 0; i < BURST_COINS; i++) {
      // Spreads the coins evenly, 22.5 degrees apart, while the random reach of 40 to 170 keeps
      // them from forming a ring.
      const angle = (i / BURST_COINS) * 2 * Math.PI;
      const reach = 40 + world.random() * 130;
      const scatter = moveTo(0.6, Math.cos(angle) * reach, Math.sin(angle) * reach, quint.out);
      burst
        .addChild(build(<Sprite picture="coin" width={52} height={52} />))
        .run(sequence(scatter, delay(0.2), moveTo(0.5, 0, 0)));
    }
  }

  flyBoomCoinsToWorldOverview() {
    // The panel lies outside this layer, so its position is converted into the layer's space
    // first.
    if (this.worldOverview) this.flyBoomCoins(CENTRE, this.node.pointFrom(this.worldOverview.node));
  }

  flyCoinsFromWorldOverview() {
    this.worldOverview?.flyCoins();
  }

  playAwardPlayers(players: DuelAwardPlayer[]) {
    const winners = players.filter(({ gainCoins }) => gainCoins > 0);
    for (const { id, place, gainCoins } of winners) {
      const seat = gx.CannonManager?.getOccupied(place);
      // The player may have left or the seat may have a new owner; the payout is then not shown
      // over someone else.
      if (seat?.data?.id !== id) continue;
      const { x, y } = seat.getCannonPosition();
      // At a rotated seat the target is lowered by 80, so a cannon at y 300 gets its coins at 220.
      const target = { x, y: seat.rotation ? y - 80 : y };
      this.flyBoomCoins(CENTRE, target, () => this.textsLayer.floatLabelBig(target, gainCoins));
    }
    // Played once for the whole payout, not per winner.
    if (winners.length) Sound.playSound('sDuelCoins');
  }

  // Banners

  playStartBet() {
    this.playBanner('开始资助');
  }

  playStopBetEffect() {
    this.playBanner('停止资助');
  }

  /**
   * The band unfolds from a height of 0 while the words slide in and overshoot slightly. After 0.9
   * seconds it folds up again, 1.25 seconds in all.
   */
  private playBanner(words: string) {
    const banner = (
      <Sprite picture="duel-band" scaleY={0}>
        <Label
          {...bannerText}
          string={words}
          x={-700}
          nodeRef={(node) => node.run(moveTo(0.35, 0, 0, back.out))}
        />
      </Sprite>
    );
    playEffect(this.node, banner, scaleTo(0.15, 1), delay(0.9), together(scaleTo(0.2, 1, 0), fadeOut(0.2)));
  }

  playVS() {
    // `side` is -1 or 1 and mirrors the path: V ends at (-62, 18) and S at (62, -18). Both arrive
    // after 0.25 seconds, which is also the delay before the blast below.
    const letter = (string: string, side: number, color: number) => (
      <Digits
        font="white"
        size={230}
        string={string}
        color={color}
        x={side * 700}
        nodeRef={(node) => node.run(moveTo(0.25, side * 62, side * -18, quad.in))}
      />
    );
    const letters = <node>{[letter('V', -1, LOOKS.red.light), letter('S', 1, LOOKS.blue.light)]}</node>;
    playEffect(
      this.node,
      letters,
      delay(0.25),
      call(() => this.blast(colors.gold, 300, 'lightning')),
      delay(0.7),
      together(scaleTo(0.25, 2), fadeOut(0.25)),
    );
  }

  /**
   * The banner drops in from more than twice its size. `done` runs after it has faded out, 0.25 +
   * 1.2 + 0.25 = 1.7 seconds from the start.
   */
  playWinner(type: WinnerType, done: () => void) {
    const { light, title } = LOOKS[type];
    const banner = (
      <node name={type} scale={2.2} opacity={0}>
        <Light
          picture="rays"
          width={760}
          height={760}
          color={light}
          nodeRef={(node) => node.run(forever(rotateBy(1, 50)))}
        />
        {/* A winner already poses beside the banner, so the banner shows the crown and not the fighter again. */}
        <FittedPicture picture={type === 'even' ? LOOKS.even.picture : 'duel-crown-0'} size={220} y={80} />
        <Sprite picture="duel-band" y={-90}>
          <Label {...bannerText} size={96} string={title} />
        </Sprite>
      </node>
    );
    playEffect(
      this.node,
      banner,
      together(scaleTo(0.25, 1, quad.in), fadeIn(0.2)),
      delay(1.2),
      fadeOut(0.25),
      call(done),
    );
    Sound.playSound('sDuelResult');
  }

  // The fight

  /** A shot of this side explodes on the crown. */
  playBaoDian(side: Side) {
    this.blast(LOOKS[side].light, 170, side === 'red' ? 'fireball' : 'lightning');
  }

  /**
   * Each blast gets a node of its own, so quick shots in a row don't cut each other off.
   */
  private blast(light: number, radius: number, core: 'fireball' | 'lightning') {
    this.node
      .addChild(new Node('blast'), -1)
      .addComponent(Blast, { look: { light, radius, core } })
      .play(CENTRE);
  }

  showScreenSplit() {
    // Reuses a split that is still up, so repeated calls don't stack copies.
    this.screenSplit ??= this.node.addChild(build(<Light picture="duel-split" scale={0.6} />));
    this.screenSplit.run(scaleTo(0.15, 2, quad.out));
    Sound.playSound('sScreenSplit');
  }

  hideScreenSplit() {
    this.screenSplit?.destroy();
    // Forgetting the destroyed node lets the next split be built afresh at its small starting
    // scale.
    this.screenSplit = undefined;
  }

  showCrownBrokenAnim() {
    const shards = this.node.addChild(new Node('shards'));
    const look = {
      pictures: ['coin', 'redStone', 'pearl', 'yelloStone', 'jewel'],
      count: 40,
      size: 48,
      reach: 520,
      light: colors.gold,
    };
    this.blast(colors.gold, 300, 'fireball');
    // The shards' node is kept until the burst reports its end, and is then removed.
    shards.addComponent(Burst, { look }).play(CENTRE, () => shards.destroy());
    playEffect(this.node, <Sprite picture="white" fill="bleed" opacity={110} />, fadeOut(0.35));
  }
}
