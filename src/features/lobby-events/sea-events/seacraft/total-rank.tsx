/*
 * Shows the total ranking beside the player's own standing. The list doesn't load by itself:
 * `refreshContent` reloads it, which calls `load`, so `init` must have stored the activity id by
 * then. One reply then feeds the list, the standing and the banner.
 */
import { Label, type Node, Sprite, screen } from '#engine';
import { Linker } from '#framework';
import { SEA_TITLES, seaTitleName, TitleMedal } from '#src/room/announcements/sea-titles.tsx';
import {
  AwardRow,
  fromReply,
  Glory,
  type RankColumn,
  type RankEntry,
  RankingList,
  type RankingView,
  rankColumns,
  Sparkles,
  text,
} from '#ui';
import { StandingCard } from '../standing-card.tsx';
import { GoButton, MAIN, SeacraftRankTab, SIDE, TAB, Tips } from './tab.tsx';

/**
 * The list gives up this height: it is 500 - 107 = 393 high and sits 53.5 lower, so its top edge
 * at 143 stays just under the banner's lower edge at 144.5.
 */
const BANNER = { width: 680, height: 107 };

interface TitledEntry extends RankEntry {
  title: number;
  /** The title's daily award. */
  sumBigAward: string;
}

/** The season's ranking, with the title that each place would bring. */
export class SeacraftTotalRank extends SeacraftRankTab {
  ranking!: RankingView<TitledEntry>;
  banner!: Sprite;
  /** Shown in place of the banner until a picture from the server has loaded. */
  slogan!: Node;
  /**
   * The address of the picture now on show. It is set only once loading has finished, so an
   * address that failed is tried again with the next reply.
   */
  private bannerUrl?: string;

  init(activityId: number) {
    this.activityId = activityId;
  }

  refreshContent() {
    this.ranking.list.reload();
  }

  /**
   * A row's place in the reply is its title number. The daily awards come as one string split at
   * "#": "a#b" gives "a" to the first row, "b" to the second and an empty string to the third.
   */
  load() {
    return fromReply(Linker('GetSeacraftTotalRank', { activityId: this.activityId }), (reply) => {
      const titleAwards = reply.moreSumBigAward?.split('#') ?? [];
      // No award is passed, so the card has no award line. The call also sets the go button's
      // words.
      this.showOwn(reply);
      this.showBanner(reply.bannerImg);
      return {
        rows: reply.rankAwardResponses?.map((row, index) => ({
          ...row,
          title: index + 1,
          sumBigAward: titleAwards[index] ?? '',
        })),
      };
    });
  }

  /**
   * Does nothing for a missing address or the one already shown, so reloading the list doesn't
   * fetch the same picture again.
   */
  private showBanner(url?: string) {
    if (!url || url === this.bannerUrl) return;
    this.banner.loadImage(url, BANNER.width, BANNER.height, () => {
      this.bannerUrl = url;
      this.slogan.active = false;
    });
  }
}

/** A medal with its title's name, for a list's cell. */
export const titleCell = (title = 0) =>
  SEA_TITLES[title - 1] ? (
    <node>
      <TitleMedal title={title} size={58} x={-46} />
      <Label {...text.gold} string={seaTitleName(title)} size={22} x={30} />
    </node>
  ) : (
    '暂无头衔'
  );

const columns: RankColumn<TitledEntry>[] = [
  rankColumns.rank('名次'),
  rankColumns.name('昵称', 10),
  rankColumns.score('竞争力'),
  { title: '头衔', share: 1.4, cell: ({ title }) => titleCell(title) },
  {
    title: '头衔奖励',
    share: 1.3,
    // The cell's own width is handed on, so the awards are laid out within their column.
    cell: ({ sumBigAward }, { width }) => (
      <AwardRow awards={sumBigAward} size={64} gap={8} width={width} quality="epic" />
    ),
  },
  rankColumns.award(),
];

export const TotalRankTab = screen(SeacraftTotalRank, (tab, part) => (
  <node>
    <node x={SIDE.x}>
      <Glory size={300} y={110} />
      <TitleMedal title={1} size={220} y={110} />
      <Sparkles width={220} height={180} y={110} />
      <StandingCard ref={part.own} height={112} y={-102} />
      <GoButton tab={tab} y={-210} />
    </node>
    <node x={MAIN.x} y={198}>
      <node ref={part.slogan}>
        <Sprite picture="halo" {...BANNER} color={0x4fd0ff} />
        <Label {...text.gold} string="称霸七海 · 加冕海神" size={46} y={16} />
        <Label {...text.count} string="赛季前十名获得专属头衔，天天领奖励" y={-32} />
      </node>
      <Sprite ref={part.banner} />
    </node>
    <RankingList
      ref={part.ranking}
      {...MAIN}
      height={TAB.height - BANNER.height}
      y={-BANNER.height / 2}
      footer={false}
      autoLoad={false}
      load={() => tab.load()}
      columns={columns}
    />
    <Tips note="本赛季发榜后直至下一赛季结束每日登录均可领取如下奖励" x={-246} y={200} />
  </node>
));
