import { type Button, Component, clamp, Label, redraw, ScrollView, Sprite, screen } from '#engine';
import { closePopup, gx, Linker, Popup, RequestLock, serverClock } from '#framework';
import { awardRowsOf, EVENT_REFRESH_ACCOUNT, type SignInInfo, type SignRow } from '#platform';
import { enableArrow, FeatureFrame, notifyBadge, PageArrow, Sparkles, text } from '#ui';
import { showWonWord, signedDaysOf } from '../calendar.ts';
import type { SignReply } from '../endpoints.ts';
import {
  CANNON_SKIN,
  CARD_HEIGHT,
  CARD_PITCH,
  type DayState,
  NewStarPlanItem,
} from './new-star-plan-item.tsx';

const CANNON_DAY = 7;
/** Within this distance of an end of the row, the arrow towards that end is disabled. */
const END_MARGIN = 10;
const PAGING_SECONDS = 0.5;

const dayOf = (row: SignRow) => Number(row.signCondition);

/** A reply's awards. The price of making up a day is a negative change, and is left out. */
const awardsOf = (reply: SignReply) => awardRowsOf(reply).filter(({ propNumAdd }) => propNumAdd > 0);

/** The sign-in calendar of a player's first seven days. A missed day can be made up for a price. */
export class NewStarPlanPop extends Component {
  readonly outsideClose = false;
  /** Whether anything was claimed while it was open. */
  declare closeResult: boolean;
  scroller!: ScrollView;
  btnLeft!: Button;
  btnRight!: Button;
  private rows: SignRow[] = [];
  private signedDays: number[] = [];
  private playDay = 0;
  /** The server's day on which that was the current day. */
  private loadedOn = '';
  private isSigned = false;
  private readonly lock = new RequestLock();

  override onLoad() {
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.reload());
  }

  init(info: SignInInfo) {
    const playDay = Math.max(1, info.playDay ?? 1);
    const isNewDay = playDay !== this.playDay;
    this.rows = [...info.signConfigs].sort((a, b) => dayOf(a) - dayOf(b));
    this.signedDays = signedDaysOf(info);
    this.playDay = playDay;
    this.loadedOn = serverClock.day;
    this.scroller.content.width = this.rows.length * CARD_PITCH;
    this.drawCards();
    // Today's card must be in view, with the two days before it.
    if (isNewDay) this.scroller.scrollToOffset({ x: (playDay - 3) * CARD_PITCH });
  }

  /** On the day after the plan's last one, the weekly calendar takes its place. A tap tries again after a failure. */
  private reload() {
    Linker('GetSignInInfo')
      .for(this)
      .request((info) => {
        if (info.isNewSevenSign !== undefined) {
          this.init(info);
        } else if (serverClock.day !== this.loadedOn) {
          this.onCloseClick();
          gx.PopupManager.signPop();
        }
      }, 'ignore');
  }

  override update() {
    const { offset, maxOffset } = this.scroller;
    enableArrow(this.btnLeft, offset.x > END_MARGIN);
    enableArrow(this.btnRight, offset.x < maxOffset.x - END_MARGIN);
  }

  turnPage(step: 1 | -1) {
    const { scroller } = this;
    if (scroller.isScrolling) return;
    const index = clamp(Math.round(scroller.offset.x / CARD_PITCH) + step, 0, this.rows.length - 2);
    scroller.scrollToOffset({ x: index * CARD_PITCH }, PAGING_SECONDS);
  }

  onCloseClick() {
    closePopup(this, this.isSigned);
  }

  onGameBack() {
    this.onCloseClick();
  }

  private signToday(day: number) {
    // After midnight the server would sign the next day.
    if (serverClock.day !== this.loadedOn) return this.reload();
    Linker('GetDaySignAward')
      .holding(this.lock)
      .request((reply) => {
        const awards = awardsOf(reply);
        const showWord = () => showWonWord(reply);
        gx.account.isTodaySigned = true;
        notifyBadge('signin', false);
        if (day === CANNON_DAY) {
          Popup('NewStarCannonPop').show((pop) => pop.init(awards), showWord);
        } else {
          gx.PopupManager.showAwardTips(awards, showWord);
        }
        this.markSigned(day);
      });
  }

  private makeUp(day: number) {
    Linker('MendSign')
      .append(String(day))
      .holding(this.lock)
      .request((reply) => {
        gx.PopupManager.showAwardTips(awardsOf(reply), () => showWonWord(reply));
        this.markSigned(day);
      });
  }

  private markSigned(day: number) {
    const account = gx.account;
    this.isSigned = true;
    this.signedDays.push(day);
    if (this.isValid) this.drawCards();
    account.refreshAccount();
    account.taskConfig.refreshData();
  }

  private stateOf(day: number): DayState {
    if (day > this.playDay) return 'future';
    if (this.signedDays.includes(day)) return 'signed';
    return day === this.playDay ? 'canRecive' : 'missed';
  }

  private drawCards() {
    const { lock } = this;
    const cards = this.rows.map((row, index) => {
      const day = dayOf(row);
      const state = this.stateOf(day);
      const onClaim = () => (state === 'missed' ? this.makeUp(day) : this.signToday(day));
      return <NewStarPlanItem {...{ row, index, state, lock, onClaim }} x={(index + 0.5) * CARD_PITCH} />;
    });
    redraw(this.scroller.content, cards);
  }
}

export default screen(NewStarPlanPop, (pop, part) => (
  <FeatureFrame
    look="night"
    title="新星计划"
    width={1170}
    height={620}
    y={-18}
    onClose={() => pop.onCloseClick()}
  >
    <Sparkles count={12} width={1100} height={560} />
    <Sprite picture={`cannon-${CANNON_SKIN}`} width={120} height={120} x={-360} y={218} rotation={-18} />
    <Label {...text.gold} string="每天登录领好礼，第7天送史诗炮台" size={36} x={20} y={206} />
    <ScrollView
      ref={part.scroller}
      horizontal
      vertical={false}
      width={4 * CARD_PITCH}
      height={CARD_HEIGHT}
      y={-54}
    >
      <node height={CARD_HEIGHT} />
    </ScrollView>
    <PageArrow side={-1} ref={part.btnLeft} round size={68} x={-526} y={-54} click={() => pop.turnPage(-1)} />
    <PageArrow side={1} ref={part.btnRight} round size={68} x={526} y={-54} click={() => pop.turnPage(1)} />
  </FeatureFrame>
));
