/*
 * Shows up to two ranking tabs beside a podium that they share. Each tab's loader turns a reply
 * into rows, and its first page also fills the podium. A change of tab empties the podium until
 * the first page of the chosen list arrives. A tap on a row or on a winner fetches that player's
 * signature and opens it as a card.
 */
import { Component, defineEvent, Label, type Node, Sprite, screen } from '#engine';
import { closePopup, type HttpLink, Linker, Popup, RequestLock } from '#framework';
import { bridge, isOn } from '#platform';
import {
  BackButton,
  fromReply,
  Panel,
  PushButton,
  type RankColumn,
  RankingList,
  SeaBackdrop,
  TabbedPages,
  type TabPage,
  text,
} from '#ui';
import { BombRankItem, type Ranked, ranked, UserRankItem } from './celebrity-columns.tsx';
import type { AnyCelebrity, CelebrityReply } from './endpoints.ts';
import { Podium } from './podium.tsx';

/** Sent on the popup's node to reload its list from the first page. */
export const REFRESH_LIST = defineEvent('Refresh_List');

const PAGE_SIZE = 8;
/**
 * This is not a multiple of the page size: 12 pages give 96 rows, so a 13th page is still loaded.
 */
const LISTED_PLAYERS = 100;

/** The hall of fame: who holds the most warheads, and who the most coins. It fills the screen. */
export class CelebrityListPop extends Component {
  pages!: TabbedPages;
  podium!: Podium;
  backButton!: Node;
  signatureButton!: Node;
  private readonly signatureLock = new RequestLock();

  override onLoad() {
    const warheads = this.tab('弹头榜', BombRankItem, (body) => Linker('GetBombList', body));
    const rich = this.tab('富豪榜', UserRankItem, (body) => Linker('GetRankList', body));
    // Each tab depends on a switch of its own, so there can be two tabs, one or none.
    this.pages.pages = [
      ...(isOn('celebrity_warhead') ? [warheads] : []),
      ...(isOn('celebrity_rich') ? [rich] : []),
    ];
    this.signatureButton.active = isOn('celebrity_PersonalityMessage');
    this.listen(this.node, REFRESH_LIST, () => this.pages.rebuild());
    bridge.adapt('down', this.backButton);
  }

  private tab<Row extends AnyCelebrity>(
    title: string,
    columns: RankColumn<Ranked<Row>>[],
    link: (body: { page: number; count: number }) => HttpLink<CelebrityReply<Row> | undefined>,
  ): TabPage {
    // Both rankings load through this function, and only their first page shows the loading sign.
    const load = (page: number, count: number) =>
      fromReply(link({ page, count }).showLoading(page === 1), ({ rank = [], self }) => {
        const rows = rank.map(ranked);
        // Later pages must not touch the podium: page 2 starts at rank 9, so the filter would find
        // nobody and clear it.
        if (page === 1) this.podium.show(rows.filter(({ index }) => index <= 3));
        return { rows, own: { rank: self } };
      });
    return {
      title,
      page: (size) => (
        <RankingList
          {...size}
          pageSize={PAGE_SIZE}
          limit={LISTED_PLAYERS}
          columns={columns}
          load={load}
          onRow={(row) => this.showSignature(row, { closesOutside: true })}
        />
      ),
    };
  }

  /**
   * Rows and podium share this method and its lock. The card gets the player first and then the
   * reply, which may be undefined. A card opened from a row closes on a tap outside, one from the
   * podium does not.
   */
  showSignature(player: Ranked, { closesOutside }: { closesOutside: boolean }) {
    Linker('GetUserSign', { sign: 0, userId: player.userId })
      .for(this)
      .holding(this.signatureLock)
      .request(
        (reply) =>
          Popup('UserSignaturePop')
            .outsideClose(closesOutside)
            .show((card) => {
              card.initData(player);
              card.initItem(reply);
            }),
        'ignore',
      );
  }
}

/**
 * The root takes up touches, so that they do not reach the screen below. The podium and its button
 * keep to the left around x = -416, and the list to the right.
 */
export default screen(CelebrityListPop, (pop, part) => (
  <node fill swallowsTouches>
    <SeaBackdrop />
    <Sprite picture="rays" width={640} height={640} x={-416} y={70} opacity={110} />
    <Panel picture="popup-title" width={380} height={92} x={-416} y={290}>
      <Label {...text.title} string="名人榜" y={7} />
    </Panel>
    <Podium
      ref={part.podium}
      onWinner={(winner) => pop.showSignature(winner, { closesOutside: false })}
      x={-416}
      y={-220}
    />
    <PushButton
      nodeRef={part.signatureButton}
      text="个性签名"
      icon="icon-edit"
      look="plain"
      click={() => Popup('PersonalityMessagePop').show()}
      width={250}
      x={-416}
      y={-292}
    />
    <Panel picture="popup" width={826} height={630} x={216} y={-38} />
    <TabbedPages ref={part.pages} change={() => pop.podium.show([])} width={766} height={646} x={216} y={0} />
    <BackButton nodeRef={part.backButton} top={6} click={() => closePopup(pop)} />
  </node>
));
