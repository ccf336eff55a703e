/*
 * Shows one issue as a card that moves from waiting to open to finished and then removes itself.
 * `init` stores the record and the list that owns the card. `update` opens the card when the
 * server's clock passes the start time, while `updateStatus` takes in polled records and ends the
 * card as soon as one is no longer running. Each change of rank asks the list to sort again. A
 * drawn issue is handed to the history after its show.
 */
import { Component, Digits, having, Label, type Node, type ProgressBar, Sprite, screen } from '#engine';
import { serverClock } from '#framework';
import { CountdownLabel, colors, Meter, Panel, Sway, text } from '#ui';
import type { TreasureIssue } from './endpoints.ts';
import { countdownText, issueText, lockText } from './issue.ts';
import { DrawShow, showProgress } from './pieces.tsx';
import { DRAWN, RUNNING } from './terms.ts';

const CARD = { width: 258, height: 244 };

/** What a card's rank loses while an issue is waiting, or closed to the player. */
const WAITING_PENALTY = 100;
/**
 * Open cards lose nothing. With a `gameOrder` of 5, a card ranks 5 when open, -95 when waiting and
 * -195 when locked, so the three groups stay apart as long as orders differ by less than 100.
 */
const LOCKED_PENALTY = 200;

/** What a card needs of the popup that lists it. */
export interface IssueList {
  onItemClick(record: TreasureIssue): void;
  addNewHistory(record: TreasureIssue): void;
  sortItems(): void;
}

/** The card of one issue, from its announcement to its result. */
export class TreasureItem extends Component {
  record!: TreasureIssue;
  title!: Label;
  number!: Label;
  cost!: Digits;
  picture!: Sprite;
  body!: Node;
  openPanel!: Node;
  held!: Label;
  meter!: ProgressBar;
  countdown!: CountdownLabel;
  notice!: Label;
  lock!: Node;
  show!: DrawShow;
  /** Cards of a higher rank are listed first. */
  rank = 0;
  private list!: IssueList;
  /**
   * Moves forward only. A card can go from waiting straight to finished if its issue was already
   * over when the first status came.
   */
  private state: 'waiting' | 'open' | 'finished' = 'waiting';

  init(record: TreasureIssue, list: IssueList) {
    this.record = record;
    // Must be set before `rankBy`, which calls the list.
    this.list = list;
    this.title.string = record.treasureName ?? '';
    this.number.string = issueText(record);
    this.cost.string = `:${record.needTickets}`;
    this.picture.loadPropImage(record.icon, 96, 96);
    const lock = lockText(record);
    this.lock.active = Boolean(lock);
    // A lock's reason takes the place of the start time, so a locked card doesn't say when it
    // opens.
    this.notice.string = lock ?? `${record.startTime} 开启`;
    this.rankBy(lock ? LOCKED_PENALTY : WAITING_PENALTY);
  }

  private rankBy(penalty: number) {
    this.rank = this.record.gameOrder - penalty;
    this.list.sortItems();
  }

  /**
   * Runs each frame, but the state lets the opening happen once. At exactly 0 seconds the card
   * still waits, and opens on the next frame past the start.
   */
  override update() {
    if (this.state !== 'waiting' || serverClock.secondsUntil(this.record.startTime) >= 0) return;
    this.state = 'open';
    // A locked card keeps its notice and its low rank.
    if (this.lock.active) return;
    this.notice.node.active = false;
    this.openPanel.active = true;
    this.rankBy(0);
    this.showCounts();
    // Starts from the newest polled record, since `updateStatus` replaces it while the card waits.
    this.countdown.countDown(this.record.resstSeconds);
  }

  updateStatus(record: TreasureIssue) {
    // A late poll may still call the issue running. Ignoring it keeps the card from replacing its
    // record or playing the show twice.
    if (this.state === 'finished') return;
    this.record = record;
    if (record.status === RUNNING) {
      this.showCounts();
      return;
    }
    this.state = 'finished';
    // Hides the picture, the meter and the notice, and leaves the title and issue number above the
    // draw show.
    this.body.active = false;
    this.show.play(record, () => {
      // Failed issues have no winner and stay out of the history. The record is handed over before
      // the card destroys its own node.
      if (record.status === DRAWN) this.list.addNewHistory(record);
      this.node.destroy();
    });
  }

  private showCounts() {
    this.held.string = `本期已夺宝${this.record.userLuckyCodeNum}次`;
    this.held.color = this.record.userLuckyCodeNum ? colors.good : colors.text;
    showProgress(this.meter, this.record);
  }

  onItemClick() {
    // A card that waits or shows its result doesn't react to clicks.
    if (this.state === 'open') this.list.onItemClick(this.record);
  }
}

/**
 * `openPanel` starts inactive because its meter lies where the notice is. `update` swaps the two.
 * The show stands outside `body`, so it stays visible when the body is hidden.
 */
export const TreasureCard = screen(TreasureItem, (item, part) => (
  <node {...CARD} click={() => item.onItemClick()}>
    <Panel picture="frame-ground" {...CARD} color={0x3a1580} />
    <Panel picture="frame-light" {...CARD} color={0xc85cf0} />
    <Label {...text.gold} ref={part.title} size={24} anchorX={0} x={-108} y={92} fit={136} />
    <Label {...text.count} ref={part.number} size={18} anchorX={1} x={110} y={92} fit={76} />
    <node nodeRef={part.body}>
      <Sprite picture="halo" width={200} height={160} x={-40} y={26} color={0xffe27a} opacity={190} />
      <Sprite ref={part.picture} x={-40} y={26} also={having(Sway, { y: 3, turn: 3 })} />
      <Sprite picture="treasureTicket" width={46} height={46} x={66} y={42} />
      <Digits ref={part.cost} font="gold" size={26} x={66} y={6} fit={80} />
      <node nodeRef={part.openPanel} active={false}>
        <Label {...text.body} ref={part.held} size={19} y={-36} />
        <Meter ref={part.meter} look="gold" text="" width={216} height={28} y={-64} />
        <CountdownLabel {...text.count} ref={part.countdown} size={19} write={countdownText} y={-94} />
      </node>
      <Sprite nodeRef={part.lock} picture="icon-lock" width={54} height={54} x={-4} y={-6} />
      <Label {...text.count} ref={part.notice} size={24} y={-70} fit={220} />
    </node>
    <DrawShow ref={part.show} y={-14} />
  </node>
));
