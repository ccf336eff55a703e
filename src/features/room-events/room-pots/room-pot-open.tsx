/*
 * Plays the opening of a pot: the player picks balls that reveal the multiplier, the win is shown
 * in a popup of its own, and then the caller's pay runs. init deals the balls and hands over to
 * showWin once the game is done. The opening destroys itself a moment after the payout, and
 * onDestroy removes the shadow and ends the guide. The tree's node names and clips belong to this
 * flow, since clips are addressed by name.
 */
import { bus, type Clip, Clips, Component, easings, Label, type Node, type Parts, Sprite } from '#engine';
import { gx, Popup, type ResultOf } from '#framework';
import { isOn, ROOM_POT_GUIDE_FINISH } from '#platform';
import type { RoomPoolOpenMsg } from '#src/room/messages/index.ts';
import { FeatureFrame, Glory, Sparkles, text } from '#ui';
import { BallBoard, type BallGame } from '../ball-game/ball-game.tsx';
import { screenShake } from '../ball-game/clips.ts';
import { addRoomShadow } from '../ball-game/shadow.ts';
import type { PotTheme } from './themes.ts';

export type PotPrize = ResultOf<typeof RoomPoolOpenMsg>;

/**
 * Seconds until the remaining balls are picked automatically, so the opening finishes even if the
 * player does nothing.
 */
const AUTO_PICK_DELAY = 1.5;
/** Seconds for which the opening stays after the payout. */
const LINGER = 1;

const entrance: Clip = {
  name: 'open',
  tracks: {
    'stage/scale': [
      [0, 0],
      [0.4, 1, easings.back.out],
    ],
  },
};

/** The opening of a room's pot: balls spell the multiple, and the win follows. */
export class RoomPotOpen extends Component {
  game!: BallGame;
  private isGuide = false;
  /**
   * Not part of this node's own tree, so onDestroy has to remove it.
   */
  private shadow?: Node;

  /** `pay` runs once, when the win has been shown or couldn't be. */
  init(prize: PotPrize, pay: () => void) {
    const { game } = this;
    this.isGuide = Boolean(prize.guide) && isOn('roomPotGuide');
    // Stored at the start, so the guide counts as seen even if the opening is cut short.
    if (this.isGuide) gx.GameManager.setItem('ROOM_POT_GUIDE', '1');
    this.shadow = addRoomShadow();
    // The balls must be dealt before picks are enabled.
    game.deal(prize.odds, () => this.showWin(prize, pay));
    game.enablePicks();
    this.after(AUTO_PICK_DELAY, () => game.pickRest());
  }

  override onDestroy() {
    this.shadow?.destroy();
    // Without an award manager the room is being destroyed, and its menu too.
    if (this.isGuide && gx.AwardManager?.isValid) bus.emits(ROOM_POT_GUIDE_FINISH);
  }

  private showWin(prize: PotPrize, pay: () => void) {
    this.game.showResult();
    // Plays by name, so screenShake has to be among the clips of the tree.
    this.node.getComponent(Clips)!.play('screenShake');
    Popup('AnimRoomPotAward')
      .inTurn()
      .finally(
        this.whileValid(() => {
          // Pays while the opening is still visible, then leaves it for another second.
          pay();
          this.after(LINGER, () => this.node.destroy());
        }),
      )
      .show((pop) => pop.init(prize));
  }
}

/**
 * The entrance scales the node named stage, so everything visible hangs below it.
 */
export const openingTree = (part: Parts<RoomPotOpen>, { look, title, chest, tint }: PotTheme) => (
  <Clips clips={[entrance, screenShake]} playsOnLoad>
    <node name="stage">
      <Glory size={1150} opacity={150} />
      <FeatureFrame look={look} title={title} closable={false} width={800} height={580}>
        <Label {...text.gold} string="宝藏开启！点击宝珠，揭晓您的倍数" size={28} y={205} />
        {[-1, 1].map((side) => (
          <Sprite picture={`${chest}-open`} width={140} height={140} x={side * 295} y={-185} />
        ))}
        <BallBoard ref={part.game} tint={tint} y={-35} />
        <Sparkles width={760} height={520} count={8} />
      </FeatureFrame>
    </node>
  </Clips>
);
