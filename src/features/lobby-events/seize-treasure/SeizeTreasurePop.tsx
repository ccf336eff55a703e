/*
 * Runs the lottery's main window. One request on load fills the ticket count, the winners and the
 * cards; after that a poll asks about the running issues and `take` spreads each reply to the
 * cards and the open detail panel. Cards and panels get this component as their `IssueList` or
 * `TicketHolder`, and the ticket popup does too, so ticket changes come back through
 * `setTicketNum`.
 */
import { Component, Label, Layout, type Node, ScrollView, screen } from '#engine';
import { gx, Linker, Popup, poll, sliceName } from '#framework';
import { EVENT_REFRESH_ACCOUNT } from '#platform';
import {
  Avatar,
  colors,
  countText,
  EmptyNotice,
  FeatureFrame,
  FittedPicture,
  FrameWell,
  HelpButton,
  loadContent,
  PagedList,
  type PagedListView,
  PushButton,
  parseAwards,
  propById,
  type TextButton,
  text,
} from '#ui';
import type { TreasureIssue } from './endpoints.ts';
import { drawTimeText, issueText, parseWinner } from './issue.ts';
import { RUNNING } from './terms.ts';
import { DetailPanel, type TicketHolder, type TreasureDetail } from './treasure-detail.tsx';
import { type IssueList, TreasureCard, type TreasureItem } from './treasure-item.tsx';

/**
 * Both the wait before polling starts and the interval handed to `poll`.
 */
const POLL_SECONDS = 1;

/** The seize-treasure lottery: the running issues on the left, and the latest winners on the right. */
export class SeizeTreasurePop extends Component implements IssueList, TicketHolder {
  grid!: Layout;
  emptyNotice!: Node;
  history!: PagedListView<TreasureIssue>;
  ticketButton!: TextButton;
  tickets = 0;
  /** By issue id. Cards that have left stay in here, so that a late reply can't list their issue again. */
  private readonly items = new Map<number, TreasureItem>();
  /**
   * The issues that were running in the latest reply, which are the ones that the next poll asks
   * about.
   */
  private pollList: TreasureIssue[] = [];
  /**
   * The panel opened last. It stays set after the panel closes, so `isValid` has to be checked
   * before use.
   */
  private detail?: TreasureDetail;

  override onLoad() {
    loadContent(
      this,
      Linker('GetTreasureInfoUrl').showLoading(true),
      ({ latestTreasureInfos = [], historyTreasureInfos = [], userTreasureTicket }) => {
        this.setTicketNum(userTreasureTicket);
        this.history.show(historyTreasureInfos);
        // Cards come before `take`, which would otherwise add only the running issues. Here each
        // issue of the first reply gets a card, whatever its status.
        for (const record of latestTreasureInfos) this.addItem(record);
        this.take(latestTreasureInfos);
        this.after(POLL_SECONDS, () => this.startPoll());
      },
    );
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.reloadTickets());
  }

  /**
   * Takes only the ticket count from the reply and leaves cards and history alone. It runs
   * quietly, as the player didn't ask for it.
   */
  private reloadTickets() {
    Linker('GetTreasureInfoUrl')
      .for(this)
      .showMessage(false)
      .request(({ userTreasureTicket }) => this.setTicketNum(userTreasureTicket), 'ignore');
  }

  private startPoll() {
    poll(this, {
      seconds: POLL_SECONDS,
      // A function, so that each request is built from `pollList` as it stands at that moment.
      link: () =>
        Linker(
          'GetTreasureQueryInfoUrl',
          this.pollList.map(({ issue, treasureId }) => ({ issue, treasureId })),
        ),
      // A missing reply changes nothing, but a reply without records counts as an empty list and
      // clears `pollList`.
      onReply: (reply) => reply && this.take(reply.userTreasureInfos ?? []),
    });
  }

  /**
   * An issue that has ended still updates its card and the open panel here, then drops out of
   * `pollList`. An unknown issue gets a card only while it is running, which is how a new round
   * joins the grid.
   */
  private take(records: TreasureIssue[]) {
    for (const record of records) {
      if (this.detail?.isValid && this.detail.record.id === record.id) this.detail.updateStatus(record);
      const item = this.items.get(record.id);
      if (item) item.updateStatus(record);
      else if (record.status === RUNNING) this.addItem(record);
    }
    this.pollList = records.filter(({ status }) => status === RUNNING);
    // Judged by the cards in the grid, not by the records, because an ended issue's card may still
    // be there.
    this.emptyNotice.active = !this.grid.node.children.length;
  }

  /**
   * The map entry is what lets later records of the same id update this card instead of adding
   * another.
   */
  private addItem(record: TreasureIssue) {
    const item = this.grid.node.addChildByClone(TreasureCard);
    item.node.name = `issue-${record.treasureId}-${record.issue}`;
    item.init(record, this);
    this.items.set(record.id, item);
  }

  /**
   * Lays the grid out again by the cards' current `rank`, highest first.
   */
  sortItems() {
    this.grid.updateLayout();
  }

  onItemClick(record: TreasureIssue) {
    Popup(DetailPanel).show((detail) => {
      // Stored first, so that polls from now on reach the panel as well.
      this.detail = detail;
      detail.init(record, this);
      // The draw may have come while the panel was loading.
      const latest = this.items.get(record.id)?.record;
      if (latest) detail.updateStatus(latest);
    });
  }

  /**
   * Puts the record on top and drops an older entry with the same id, so an issue reported twice
   * is listed once.
   */
  addNewHistory(record: TreasureIssue) {
    this.history.show([record, ...this.history.entries.filter(({ id }) => id !== record.id)]);
  }

  /**
   * The number is kept even when the window is gone; only the button needs a valid component.
   */
  setTicketNum(count: number) {
    this.tickets = count;
    if (this.isValid) this.ticketButton.text = `我的夺宝劵 ${count}`;
  }

  onTicketsClick() {
    Popup('SeizeTreasureMyTicketPop')
      .slideIn(800, 0.3, 0.1)
      .show((pop) => pop.init(this));
  }
}

/**
 * The winner may be in either field, with `resultUserInfo` preferred. Without an award the icon
 * and amount are left out, and without a count so is the number of entries.
 */
function HistoryItem({ record }: { record: TreasureIssue }) {
  const { name, head, count } = parseWinner(record.resultUserInfo ?? record.userInfo);
  const [award] = parseAwards(record.award);
  const small = { ...text.body, size: 17, color: 0xd9ccff };
  return (
    <FrameWell width={312} height={108}>
      <Avatar head={head} size={62} x={-116} y={12} />
      <Label
        {...text.count}
        size={20}
        string={`${sliceName(name, 7)}获得`}
        anchorX={0}
        x={-80}
        y={28}
        fit={132}
      />
      {award && [
        <FittedPicture picture={propById(award.propId).icon} size={26} x={68} y={28} />,
        <Label
          {...text.gold}
          size={20}
          string={countText(award, 'wan', '')}
          anchorX={0}
          x={82}
          y={28}
          fit={64}
        />,
      ]}
      <Label {...small} color={colors.gold} string={`幸运码:${record.resultNo ?? ''}`} anchorX={0} x={-78} />
      <Label {...small} string={issueText(record)} x={-116} y={-32} fit={66} />
      <Label {...small} string={count && `参加${count}次`} anchorX={0} x={-78} y={-32} />
      <Label {...small} string={drawTimeText(record)} anchorX={1} x={144} y={-32} />
    </FrameWell>
  );
}

export default screen(SeizeTreasurePop, (pop, part) => (
  <FeatureFrame look="night" title="全民夺宝" width={1210} height={670} y={-16}>
    <PushButton
      ref={part.ticketButton}
      name="tickets"
      text="我的夺宝劵"
      icon="treasureTicket"
      look="gold"
      width={320}
      height={66}
      x={-406}
      y={250}
      click={() => pop.onTicketsClick()}
    />
    <PushButton
      text="我的记录"
      look="plain"
      width={254}
      height={66}
      x={365}
      y={250}
      click={() => Popup('SeizeTreasureMyRecordPop').show()}
    />
    <HelpButton name="rules" size={66} x={537} y={250} click={() => Popup('SeizeTreasureRulePop').show()} />
    <ScrollView width={800} height={508} x={-172} y={-48}>
      <Layout
        ref={part.grid}
        type="grid"
        alignX="left"
        width={800}
        gapX={8}
        gapY={8}
        padding={{ left: 4, top: 4 }}
        grows
        sortBy={(card) => -card.getScript<TreasureItem>()!.rank}
      />
    </ScrollView>
    <EmptyNotice nodeRef={part.emptyNotice} notice="暂无夺宝" active={false} x={-172} y={-40} />
    <FrameWell name="RightContent" width={332} height={500} x={404} y={-48}>
      <Label {...text.gold} string="最新开奖" y={220} />
      <PagedList
        ref={part.history}
        width={312}
        height={436}
        y={-24}
        rowHeight={108}
        gap={6}
        row={(record) => <HistoryItem record={record} />}
      />
    </FrameWell>
  </FeatureFrame>
));
