/*
 * Builds an invitation to one of two event rooms, driven by a table that holds each room's title,
 * fish and awards. A caller hands the room to `init`, which stores it and fills the upper
 * showcase. `initAward` and the button's `goPlay` then read the stored room, so `init` has to come
 * first; without it both would use the poker room.
 */
import { build, Component, Label, Layout, type Node, Sprite, screen } from '#engine';
import { closePopup, gx, ROOM } from '#framework';
import { FittedFish, SeaWindow } from '#src/room/art/sea-window.tsx';
import type { FishKind } from '#src/room/fish/kinds.ts';
import { FittedPicture, Panel, PopupFrame, PushButton, propById, propIds, text } from '#ui';

/**
 * An entry is either the arrow picture or a prop shown as a card. Any non-zero `bgType` gives the
 * card the legend background.
 */
type Entry = 'arrow' | { propId: number; desc?: string; bgType?: number };

const ROOMS: Record<
  typeof ROOM.poker | typeof ROOM.dragonBall,
  { title: string; star: FishKind; awards: Entry[] }
> = {
  [ROOM.poker]: {
    title: '集扑克 赢话费',
    star: 'fish_king',
    awards: [
      { propId: propIds.pokerKing, bgType: 1 },
      'arrow',
      { propId: propIds.cardHF },
      { propId: propIds.coin },
    ],
  },
  [ROOM.dragonBall]: {
    title: '用龙珠 战哪吒',
    star: 'fish_nezha',
    awards: [{ propId: propIds.warheadZuanShi }, { propId: propIds.cardHF }, { propId: propIds.coin }],
  },
};

const ICON_SIZE = 72;

function ChangeRoomPopItem({ propId, desc = '', bgType }: Exclude<Entry, 'arrow'>) {
  const { icon } = propById(propId);
  return (
    <Panel picture={bgType ? 'item-legend' : 'item-rare'} width={96} height={96}>
      <FittedPicture picture={icon} size={ICON_SIZE} />
      <Label {...text.hint} string={desc} y={-64} />
    </Panel>
  );
}

/** Invites the player to an event room. */
export class ChangeRoomPop extends Component {
  showcase!: Node;
  awards!: Layout;
  private roomId: keyof typeof ROOMS = ROOM.poker;

  /**
   * Each call adds another window to the showcase without clearing it, so call this once per
   * popup.
   */
  init(roomId: keyof typeof ROOMS) {
    this.roomId = roomId;
    const { title, star } = ROOMS[roomId];
    this.showcase.addChild(
      build(
        <SeaWindow ground={`floor-${roomId}`} width={620} height={230}>
          <FittedFish kind={star} width={240} height={200} x={-170} />
          <Label {...text.title} size={44} string={title} x={120} />
        </SeaWindow>,
      ),
    );
  }

  /** Shows what can be won in the room. */
  initAward() {
    const { awards } = ROOMS[this.roomId];
    const row = this.awards;
    // Four entries, as in the poker room with its arrow, get a gap of 10, and three get 30. Both
    // rows shrink to 0.9, since only rows of one or two entries keep full size.
    row.gapX = awards.length > 3 ? 10 : 30;
    row.node.scale = awards.length > 2 ? 0.9 : 1;
    // Clearing the row first lets this method run again without doubling the awards.
    row.node.destroyChildren();
    for (const entry of awards) {
      row.node.addChild(
        build(
          entry === 'arrow' ? <Sprite picture="arrow" width={44} height={52} /> : ChangeRoomPopItem(entry),
        ),
      );
    }
  }

  goPlay() {
    gx.SceneManager.enterGameRoom(this.roomId);
    closePopup(this);
  }
}

export default screen(ChangeRoomPop, (pop, part) => (
  <PopupFrame title="新的渔场" width={720} height={560}>
    <node ref={part.showcase} y={100} />
    <Layout ref={part.awards} grows height={96} y={-76} />
    <PushButton text="立即前往" width={250} height={84} y={-190} click={() => pop.goPlay()} />
  </PopupFrame>
));
