/*
 * Shows one of four daily rankings on a shared page, chosen by the activity type through
 * `ROOM_RANKINGS`. The first `initUI` applies the room's look and builds the list, and each
 * `initUI` then reloads it. The list gets its pages from `loadPage`, which takes the request from
 * the room's record and has `readRoomRank` bring the reply to a common format. The same record
 * names the room that the button enters.
 */
import { build, Label, type Sprite, screen } from '#engine';
import { gx, Popup, serverClock } from '#framework';
import {
  colors,
  fromReply,
  Panel,
  PushButton,
  type RankColumn,
  RankingList,
  type RankingView,
  rankColumns,
  text,
} from '#ui';
import { ActivityPage, BELOW_BANNER, Hero, Icon, PageFrame } from '../activity-page.tsx';
import { ActivityType } from '../pages.ts';
import { ROOM_RANKINGS, type RoomRankEntry, readRoomRank } from './room-rankings.ts';

const PAGE_SIZE = 10;
/** Four rows are in view, so the jump button shows for the places after them. */
const ROW_HEIGHT = 68;

/** Today's ranking of the poker, crystal, stone or pirate room, with a way into that room. */
export class RoomRankList extends ActivityPage {
  lblTime!: Label;
  timePlate!: Sprite;
  protected override readonly badgeFollowsClaims = true;
  private ranking?: RankingView<RoomRankEntry>;

  private get room() {
    // The assertion holds only for the four ranking types that have a record, so `activityType`
    // must be set before `initUI` runs.
    return ROOM_RANKINGS[this.activityType]!;
  }

  override onLoad() {
    this.reloadOnChanges();
  }

  initUI() {
    this.showHeading();
    this.ruleButton.active = true;
    this.lblTime.string = `排行时间：${serverClock.day}`;
    // Building the list sets `ranking` through its ref, so a later `initUI` skips this step.
    // Otherwise a second set of pictures and a second list would be added over the first.
    if (!this.ranking) this.applyRoomLook();
    this.ranking?.list.reload();
  }

  /** Applies the room's colours and pictures. */
  private applyRoomLook() {
    const { color, dateColor, pictures } = this.room;
    const [middle, left, right] = pictures;
    this.ground.color = color;
    this.lblTime.color = dateColor;
    this.timePlate.picture = dateColor === colors.white ? 'activity-plate' : 'paper';
    const hero = (
      <Hero size={116} x={20} y={228}>
        <Icon picture={left} size={66} x={-78} y={-12} rotation={-14} />
        <Icon picture={right} size={66} x={78} y={-12} rotation={14} />
        <Icon picture={middle} size={98} />
      </Hero>
    );
    this.drawnBanner.addChild(build(hero));

    // Only the crystal ranking gets a column for the bonus; the other rooms' entries still carry
    // `addScore`, but it isn't shown.
    const hasBonus = this.activityType === ActivityType.crystalRanking;
    const columns: RankColumn<RoomRankEntry>[] = [
      rankColumns.rank(),
      // The names are already truncated.
      rankColumns.name('昵称', 0),
      rankColumns.score(),
      ...(hasBonus ? [rankColumns.figure('积分加成', ({ addScore }: RoomRankEntry) => addScore)] : []),
      rankColumns.award(),
    ];
    const list = (
      <RankingList
        {...BELOW_BANNER}
        ref={(it) => {
          this.ranking = it;
        }}
        jump
        autoLoad={false}
        pageSize={PAGE_SIZE}
        rowHeight={ROW_HEIGHT}
        columns={columns}
        load={(page, count) => this.loadPage(page, count)}
      />
    );
    this.node.addChild(build(list));
  }

  loadPage(page: number, count: number) {
    const link = this.room.link(page, count);
    // Without a request the page is empty: page 2 of the crystal ranking has no link, so it gives
    // no rows and no own entry.
    return link ? fromReply(link, (reply) => readRoomRank(this.activityType, reply)) : { rows: [] };
  }

  goRoom() {
    const { roomId } = this.room;
    const { roomConfig } = gx.account;
    const room = roomConfig.getRoomConfigById(roomId);
    // A locked room shows its introduction instead, but only if its configuration was found.
    if (roomConfig.isRoomUnlcoked(roomId)) gx.SceneManager.enterGameRoom(roomId);
    else if (room) Popup('RoomIntroducePop').show((pop) => pop.init(room));
  }

  override onBtnRule() {
    Popup('RoomRankRulePop').show((pop) => pop.init(this.activityType));
  }
}

export default screen(RoomRankList, (page, part) => (
  <PageFrame {...{ page, part }} color={colors.faint} title={{ fit: 310 }}>
    <Panel ref={part.timePlate} width={284} height={38} x={-290} y={194}>
      <Label {...text.paper} ref={part.lblTime} size={20} fit={256} />
    </Panel>
    <PushButton text="立即前往" click={() => page.goRoom()} width={196} height={72} x={264} y={226} />
  </PageFrame>
));
