/*
 * Combines two server answers, the draw levels and the player's kills and points, into a display
 * that folds out of a menu button. The levels are requested on load, while the condition is
 * fetched after an award catch, a click on the button or a finished draw. Either may arrive first,
 * because showProgress does nothing until both are there. Two flags tell whether a catch started
 * the current round and whether the player clicked the panel, and hidePanel uses them to decide if
 * it may still open by itself.
 */
import { Digits, Label, Mask, type Node, type ProgressBar, Sprite, screen, type Timer } from '#engine';
import { gx, Linker, Popup, usableRows } from '#framework';
import { ask } from '#src/platform/ask.ts';
import { FISH_CAUGHT } from '#src/room/fish/events.ts';
import { MenuButton } from '#src/room/menus/menu-button.tsx';
import { BUTTON_SIZE, FittedPicture, FoldPanel, keepLoading, Meter, Panel, Sparkles, text } from '#ui';
import type { DrawCondition, DrawLevel } from './endpoints.ts';

/** After this many responses one refresh is skipped, which stops the polling when nothing changes. */
const MAX_RESPONSES = 5;
/** Stored on the device once the player has ignored the panel after a catch. */
const NEVER_CLICK = 'neverClick';

/** Shows the progress towards a lucky draw, and slides out by itself when a catch makes one available. */
export class FreeDrawPanel extends FoldPanel {
  override direction = 'right' as const;
  override distance = 250;
  override intervalShow = 0.5;
  override intervalClose = 0.5;
  override delayTime = 4;
  unlockMask!: Mask;
  unlockAnim!: Node;
  freeDrawText!: Node;
  progressLine!: Node;
  progressBar!: ProgressBar;
  progressLabel!: Label;
  awardPool!: Digits;

  isCanDraw = false;
  private levels?: DrawLevel[];
  private condition?: DrawCondition;
  /**
   * Shared by polls and clicks, so both count towards MAX_RESPONSES.
   */
  private linkTimes = 0;
  private isFromHitFish = false;
  private isClick = false;
  private catchPoll?: Timer;

  override onLoad() {
    super.onLoad();
    this.initFirstData();
    if (!gx.FishManager) return;
    this.listen(gx.FishManager.node, FISH_CAUGHT, ({ detail: fish }) => {
      if (fish.info.type === 'AWARD') this.pollCondition();
    });
  }

  initFirstData() {
    keepLoading(
      this,
      (done, failed, showsMessage) => {
        const keep = (levels: DrawLevel[]) => {
          this.levels = usableRows(levels);
          // If usableRows leaves nothing, the answer is reported as failed rather than done, even
          // though the request itself succeeded.
          (this.levels ? done : failed)();
        };
        ask(Linker('GetFreeDrawLists').showMessage(showsMessage).for(this), keep, failed);
      },
      () => this.showProgress(),
    );
  }

  /** The game server learns of a catch a little later than the room server. */
  private pollCondition() {
    // A new catch replaces the running timer, so catches in quick succession do not poll several
    // times a second.
    this.catchPoll?.cancel();
    this.catchPoll = this.every(1, () => {
      this.isFromHitFish = true;
      this.refreshCondition(true);
    });
  }

  private refreshCondition(isPoll = false) {
    // With five responses counted, the next call sends nothing, resets the count and stops the
    // timer. The call after that sends again.
    if (this.linkTimes >= MAX_RESPONSES) {
      this.linkTimes = 0;
      this.catchPoll?.cancel();
      return;
    }
    Linker('GetDrawCondition')
      .for(this)
      .finally(() => this.linkTimes++)
      .request((condition) => {
        const known = this.condition;
        // A poll goes on until kills and score have both changed. With 5 and 650 known, an answer
        // of 6 and 650 is passed over, and 6 and 1300 is taken. The first answer and those to a
        // click or a draw are taken as they are.
        if (isPoll && known && (condition.kill === known.kill || condition.score === known.score)) return;
        this.catchPoll?.cancel();
        this.condition = condition;
        this.awardPool.string = condition.score;
        this.showProgress();
        // Must follow showProgress, which has just set isCanDraw from the new condition.
        const isWanted = this.isCanDraw && this.isFromHitFish && !gx.GameManager.getLocalStorage(NEVER_CLICK);
        if (isWanted) this.showPanel();
      }, 'ignore');
  }

  /** A draw has used up the kills and the pool. */
  onDrawn() {
    this.isFromHitFish = false;
    // With a full count, refreshCondition would skip this request and the old progress would stay.
    this.linkTimes = 0;
    this.refreshCondition();
  }

  private showProgress() {
    const first = this.levels?.[0];
    if (!first || !this.condition) return;
    const { kill } = this.condition;
    // Only the kills of the first level decide here, not its score. At 3 of 5 kills the bar stands
    // at 0.6; from 5 on, the bar gives way to the text that invites to draw.
    this.isCanDraw = this.unlockAnim.active = this.freeDrawText.active = kill >= first.kill;
    this.progressLine.active = !this.isCanDraw;
    this.progressBar.progress = kill / first.kill;
    this.progressLabel.string = `${kill}/${first.kill}`;
  }

  onFoldClick() {
    // Cleared first, so that the answer to this refresh does not open the panel by itself and
    // closing it by hand does not store NEVER_CLICK.
    this.isFromHitFish = false;
    this.refreshCondition();
    if (this.isOpenStatus) this.hidePanel();
    else this.showPanel();
  }

  onPanelClick() {
    // Remembered until the panel has closed, where it keeps this visit from counting as ignored.
    if (this.isCanDraw && this.isFromHitFish) this.isClick = true;
    Popup('FreeDrawPop').show((pop) => {
      if (this.levels && this.condition) pop.initData(this.levels, this.condition);
    });
  }

  override showPanel() {
    if (this.isOpenStatus || this.isMoving) return;
    super.showPanel(() => {
      this.unlockAnim.active = this.isCanDraw;
      // Clipping is lifted only after the slide has ended, and only while a draw is available.
      this.unlockMask.enabled = !this.isCanDraw;
    });
  }

  override hidePanel() {
    if (!this.isOpenStatus || this.isMoving) return;
    // Has to be on before the slide starts, or the panel would stay visible to the left of the
    // mask as it folds in.
    this.unlockMask.enabled = true;
    super.hidePanel(() => {
      this.unlockAnim.active = false;
      if (this.isFromHitFish && !this.isClick) gx.GameManager.setLocalStorage(NEVER_CLICK, true);
      this.isClick = false;
    });
  }
}

/**
 * The mask starts at its own x of 0. Closed, the panel is centred at -125 and lies wholly left of
 * that edge, so nothing shows; sliding by the distance of 250 brings it to 125.
 */
export default screen(FreeDrawPanel, (it, part) => (
  <node width={BUTTON_SIZE} height={BUTTON_SIZE}>
    <Mask ref={part.unlockMask} width={270} height={120} anchorX={0} x={14}>
      <node
        ref={part.menuPanel}
        name="statePanel"
        width={236}
        height={84}
        x={-125}
        click={() => it.onPanelClick()}
      >
        <Panel picture="draw-table" width={270} height={84} x={-17} />
        <Label {...text.count} size={20} string="奖池" x={-68} y={17} />
        <Sprite picture="coin" width={28} height={28} x={-30} y={17} />
        <Digits ref={part.awardPool} font="gold" size={24} string="0" anchorX={0} x={-12} y={17} fit={112} />
        <node ref={part.progressLine} x={12} y={-15}>
          <Meter ref={part.progressBar} width={160} height={28} look="gold" />
          <FittedPicture picture="fish_jinbianyu" size={44} x={-86} />
          <Label {...text.count} ref={part.progressLabel} size={19} string="捕获奖金鱼" fit={120} />
        </node>
        <Label
          {...text.gold}
          nodeRef={part.freeDrawText}
          size={24}
          string="点击免费抽奖"
          x={6}
          y={-16}
          active={false}
        />
        <Sparkles nodeRef={part.unlockAnim} width={230} height={90} count={5} active={false} />
      </node>
    </Mask>
    <MenuButton
      name="freeDrawBtn"
      icon="draw-clover"
      caption="幸运抽奖"
      tone="purple"
      click={() => it.onFoldClick()}
    />
  </node>
));
