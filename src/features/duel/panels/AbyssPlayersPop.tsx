/*
 * Slides a panel with the world's players in from the right edge and out again on closing. Loading
 * subscribes to the player message and requests it, while init starts the slide, so the rows may
 * arrive before, during or after the movement. Closing first plays the slide back and removes the
 * popup only once the panel has arrived.
 */
import { BLEED, Component, easings, Label, moveTo, type Node, Sprite, screen } from '#engine';
import { closePopup, gx } from '#framework';
import { Avatar, CloseButton, PagedList, type PagedListView, Panel, text } from '#ui';
import { captionText } from '../looks.tsx';
import { WorldPlayersMsg } from '../messages.ts';
import { readWorldPlayer, type WorldPlayer } from './world-players.ts';

const WIDTH = 460;
const ROW_WIDTH = 410;
/** Positions of the panel's right edge, from the right edge of the screen. */
const SHOWN_X = 10;
/**
 * The panel is anchored at its right edge, so its left edge rests at 40 - BLEED.right, whatever
 * WIDTH is.
 */
const HIDDEN_X = WIDTH + 40 - BLEED.right;
const SLIDE_SECONDS = 0.4;

/** Everybody who takes part in the duel, on a panel that slides in from the right. */
export class AbyssPlayersPop extends Component {
  panel!: Node;
  list!: PagedListView<WorldPlayer>;

  override onLoad() {
    // The handler is registered before the request goes out, so that no answer can come too early
    // for it. Without a link both calls are skipped and the list gets no players.
    gx.WSLinkManager?.on(WorldPlayersMsg, ({ data }) => this.showPlayers(data), this);
    gx.WSLinkManager?.sendUntilAnswered(this, WorldPlayersMsg);
  }

  init() {
    this.panel.run(moveTo(SLIDE_SECONDS, SHOWN_X, 0, easings.quad.out));
  }

  /**
   * The message may come without data, which counts as an empty list.
   */
  showPlayers(entries: string[] = []) {
    this.list.show(entries.map(readWorldPlayer));
  }

  onClose() {
    // Ends a slide that is still running, which would otherwise compete with the new one for the
    // position. A second click on the way out restarts the move, and the popup closes when that
    // one arrives.
    this.panel.stopActions();
    this.panel.run(
      moveTo(SLIDE_SECONDS, HIDDEN_X, 0, easings.quad.in),
      (hasArrived) => hasArrived && closePopup(this),
    );
  }
}

const PlayerRow = ({ name, head, score }: WorldPlayer) => (
  <Panel picture="duel-plate-even" width={ROW_WIDTH} height={84}>
    <Avatar head={head} size={66} x={-158} />
    <Label {...captionText} string={name} anchorX={0} x={-112} y={16} fit={290} />
    <Sprite picture="coin" width={26} height={26} x={-98} y={-16} />
    <Label {...text.gold} size={22} string={score} anchorX={0} x={-78} y={-16} fit={250} />
  </Panel>
);

/**
 * The panel starts at HIDDEN_X and stays there until init runs. Its children are placed from its
 * right edge, hence the negative x values: the list's centre at -234 makes it span -439 to -29.
 */
export default screen(AbyssPlayersPop, (pop, part) => (
  <node right={0}>
    <Panel
      nodeRef={part.panel}
      picture="duel-plate-dark"
      width={WIDTH}
      height={700}
      anchorX={1}
      x={HIDDEN_X}
      swallowsTouches
    >
      {/* Beside the close button, as a host may cover the panel's upper right corner. */}
      <Label {...text.title} string="世界玩家" anchorX={0} x={58 - WIDTH} y={302} />
      <PagedList
        ref={part.list}
        width={ROW_WIDTH}
        height={590}
        x={-WIDTH / 2 - 4}
        y={-38}
        empty="暂无玩家"
        row={PlayerRow}
      />
      <CloseButton x={16 - WIDTH} y={310} click={() => pop.onClose()} />
    </Panel>
  </node>
));
