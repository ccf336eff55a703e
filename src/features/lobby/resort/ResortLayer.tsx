/*
 * Loads a list of games, sorts it by the coins needed to enter and shows it in pages of three
 * tiles. `setGamesMenu` stores the list and goes to the first page, and `setCurPage` then updates
 * the arrows and redraws the tiles. The arrows ask for a neighbouring page through `turn`, after a
 * short delay. A tap on a tile opens its game.
 */
import { Component, having, Label, Layout, type Node, redraw, Sprite, screen } from '#engine';
import { Linker } from '#framework';
import { openWindows, SeaWindow, type WindowLook } from '#src/room/art/sea-window.tsx';
import { colors, EmptyNotice, FittedPicture, loadList, PageArrow, Panel, Sway, text } from '#ui';
import type { ResortGame } from './endpoints.ts';
import { conditionsOf, openGame } from './games.ts';

const PAGE_SIZE = 3;
/** Seconds between a tap on an arrow and the turn of the page. */
const TURN_DELAY = 0.1;
const TILE = { width: 320, height: 420 };
/**
 * One look for each place on a page, so there must be at least `PAGE_SIZE` of them.
 */
const LOOKS: { look: WindowLook; ground: string }[] = [
  { look: 'window-epic', ground: 'floor-11' },
  { look: 'window', ground: 'bay' },
  { look: 'window-gold', ground: 'floor-9' },
];

/** Lists small games that run on web pages of their own, three to a page. */
export class ResortLayer extends Component {
  resortMenu!: Node;
  btnLast!: Node;
  btnNext!: Node;
  notice!: Node;
  curPage = 1;
  private menuData: ResortGame[] = [];

  get totalPage() {
    // Seven games need ceil(7 / 3) = 3 pages. An empty list still has one page, or `setCurPage(1)`
    // would return early and leave old tiles in place.
    return Math.max(1, Math.ceil(this.menuData.length / PAGE_SIZE));
  }

  override onLoad() {
    loadList(this, Linker('GetResortList'), (games) => this.setGamesMenu(games));
  }

  setGamesMenu(games: ResortGame[]) {
    // Sorts a copy, so the given list keeps its order. A game without a minimum counts as 0, and
    // equal ones stay in the order of the reply.
    this.menuData = [...games].sort((a, b) => (a.enterMinCoin ?? 0) - (b.enterMinCoin ?? 0));
    this.notice.active = !games.length;
    this.setCurPage(1);
  }

  setCurPage(page: number) {
    // Quick taps can ask for a page beyond the last one, because the arrow stays until the delayed
    // turn has run.
    if (page < 1 || page > this.totalPage) return;
    this.curPage = page;
    this.btnLast.active = page > 1;
    this.btnNext.active = page < this.totalPage;
    // Page 2 takes the places 3 to 5, and the last page may hold fewer than three games.
    const games = this.menuData.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE);
    openWindows(
      redraw(
        this.resortMenu,
        games.map((game, place) => <GameTile game={game} place={place} />),
      ),
    );
  }

  turn(by: 1 | -1) {
    // The page is read when the delay ends, so two quick taps move two pages on, not one.
    this.after(TURN_DELAY, () => this.setCurPage(this.curPage + by));
  }
}

function GameTile({ game, place }: { game: ResortGame; place: number }) {
  // If this is empty, the tile has no panel.
  const conditions = conditionsOf(game);
  return (
    <SeaWindow name="gameItem" {...TILE} {...LOOKS[place]!} click={() => openGame(game)}>
      <Sprite picture="halo" width={300} height={300} y={30} opacity={170} />
      <FittedPicture picture={game.icon} size={210} y={30} also={having(Sway, { y: 6, turn: 3 })} />
      {game.name && (
        <Label
          {...text.title}
          string={game.name}
          size={44}
          color={colors.gold}
          outline={{ color: colors.brown, width: 8 }}
          y={162}
          fit={270}
        />
      )}
      {conditions && (
        <Panel name="bg_content" picture="bubble" width={260} height={84} y={-140}>
          <Label {...text.body} name="lbl_limit" string={conditions} size={22} align="left" fit={236} />
        </Panel>
      )}
    </SeaWindow>
  );
}

/**
 * The arrows and the notice start hidden and are switched on only when a list has arrived.
 */
export default screen(ResortLayer, (layer, part) => (
  <node fill>
    <Layout nodeRef={part.resortMenu} width={1040} height={TILE.height} gapX={28} y={-20} />
    <EmptyNotice nodeRef={part.notice} notice="暂无游戏" active={false} />
    <PageArrow
      side={-1}
      name="btnLast"
      nodeRef={part.btnLast}
      round
      x={-574}
      y={-20}
      active={false}
      click={() => layer.turn(-1)}
    />
    <PageArrow
      side={1}
      name="btnNext"
      nodeRef={part.btnNext}
      round
      x={574}
      y={-20}
      active={false}
      click={() => layer.turn(1)}
    />
  </node>
));
