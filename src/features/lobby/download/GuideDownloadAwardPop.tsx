/*
 * Runs a prize wheel that can be drawn once. The prizes are loaded first and fill both `prizes`
 * and the wheel's sectors in the same order, so an index into one is valid for the other. A draw
 * then asks the server, turns the reply into a sector index, and shows the award list after a
 * short pause. `isDrawing` spans all of this and blocks both a second draw and closing.
 */
import { type Button, bus, Component, having, Label, Sprite, screen } from '#engine';
import { closePopup, gx, Linker } from '#framework';
import {
  CloseButton,
  colors,
  countText,
  loadContent,
  Panel,
  PrizeWheel,
  PushButton,
  propById,
  Sparkles,
  Sway,
  text,
  type Wheel,
} from '#ui';
import { GUIDE_AWARD_DRAWED } from '../events.ts';
import type { DownloadPrize } from './endpoints.ts';

/** Seconds between the wheel's stop and the award list. */
const PAUSE = 0.35;

/** One free draw for a player who has downloaded the app. */
export class GuideDownloadAwardPop extends Component {
  readonly outsideClose = false;
  wheel!: Wheel;
  tips!: Label;
  drawButton!: Button;
  private prizes: DownloadPrize[] = [];
  /** From the tap until the award list has closed. */
  private isDrawing = false;

  override onLoad() {
    loadContent(this, Linker('bdDownloadAwardInfo'), ({ awards }) => {
      this.prizes = awards;
      this.wheel.sectors = awards.map((prize) => ({
        picture: propById(prize.propId).icon,
        text: countText(prize, 'plain'),
      }));
      // The button starts out disabled, since without the prizes the reply couldn't be matched to
      // a sector.
      this.drawButton.disabled = false;
    });
  }

  onDrawClick() {
    if (this.isDrawing) return;
    this.isDrawing = true;
    this.wheel.draw(
      Linker('bdDownloadAwardResult'),
      (reply) => {
        // The lobby would otherwise offer the draw again.
        gx.GameManager.setItem('GUIDE_DL_END', true);
        // Announced as soon as the reply is in, before the award list is shown.
        bus.emits(GUIDE_AWARD_DRAWED);
        return this.prizes.findIndex(({ rewardId }) => rewardId === reply.awardId);
      },
      (reply) => {
        // Without a reply the draw has failed, so the flag is released and the player can tap
        // again. With one it stays set until `onDrawn`.
        this.isDrawing = reply !== undefined;
        if (reply)
          this.after(
            PAUSE,
            this.inAnyCase(() =>
              gx.PopupManager.showAwardTipsByData(
                reply,
                this.whileValid(() => this.onDrawn()),
              ),
            ),
          );
      },
    );
  }

  /**
   * Runs once the award list has closed. The popup can be closed again, but the button stays
   * disabled because the one draw is used up.
   */
  private onDrawn() {
    this.isDrawing = false;
    this.tips.string = '剩余抽奖次数：0';
    this.drawButton.disabled = true;
  }

  onGameBack() {
    if (!this.isDrawing) closePopup(this);
  }
}

export default screen(GuideDownloadAwardPop, (pop, part) => (
  <node width={1000} height={600}>
    <Sprite
      picture="rays"
      width={820}
      height={820}
      x={-210}
      color={colors.gold}
      opacity={120}
      also={having(Sway, { turn: 12, seconds: 8 })}
    />
    <Panel picture="card-epic" width={520} height={440} x={220} />
    <PrizeWheel ref={part.wheel} x={-210} />
    <node x={268}>
      <Sprite
        picture="icon-gift"
        width={150}
        height={150}
        y={200}
        also={having(Sway, { turn: 5, seconds: 2 })}
      />
      <Label
        {...text.title}
        string="下载有礼"
        size={60}
        color={colors.gold}
        outline={{ color: colors.brown, width: 10 }}
        y={76}
      />
      <Label {...text.heading} string="感谢下载，送您一次抽奖" y={8} />
      <Label {...text.count} ref={part.tips} string="剩余抽奖次数：1" y={-50} />
      <PushButton
        ref={part.drawButton}
        text="抽奖"
        width={260}
        height={90}
        y={-132}
        disabled
        click={() => pop.onDrawClick()}
      />
      <Sparkles width={340} height={200} y={130} />
    </node>
    <CloseButton x={464} y={204} click={() => pop.onGameBack()} />
  </node>
));
