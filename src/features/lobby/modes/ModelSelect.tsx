/*
 * Lays out the five mode cards of the lobby and decides what a tap on each does. The `ref`s in the
 * layout fill the node fields of ModelSelect, which its methods then use. Four cards go through
 * `open`, which checks the mode's switch and takes the layer and event from `modes`; the warhead
 * card has a handler of its own. Besides this, the component loads a picture onto the happy mode's
 * card and now and then hangs an invitation bubble on the arena's card.
 */
import {
  build,
  Component,
  delay,
  fadeOut,
  Layout,
  type Node,
  removeSelf,
  Sprite,
  screen,
  sequence,
} from '#engine';
import { gx, Linker, newBuryingPoint, RequestLock, ROOM, Toast } from '#framework';
import { FittedFish, openWindows } from '#src/room/art/sea-window.tsx';
import { PotPlate } from '#src/room/pots/room-pot.tsx';
import { TipBubble } from '../menus/tip-bubble.tsx';
import { openRanking, readRankEvents } from '../rankings/rank-events.ts';
import { ModeCard } from './mode-card.tsx';
import { isOpen, type Mode, type ModeName, modes } from './modes.ts';

/** Seconds until the arena's first invitation bubble, between bubbles, and for which each shows. */
const FIRST_CALL = 3;
const CALL_EVERY = 120;
const CALL_STAYS = 5;

/** The modes of the game, a card for each. */
export class ModelSelect extends Component {
  modelNormal!: Node;
  modelHappy!: Node;
  modelFight!: Node;
  modelWarhead!: Node;
  modelResort!: Node;
  /** The parent of the arena, warhead and resort cards. */
  column!: Node;
  /** The advertising picture on the happy mode's card. */
  tips!: Sprite;
  private readonly rankLock = new RequestLock();

  override onLoad() {
    Linker('FightRoomMessage')
      .for(this)
      .request(({ bombMsg } = {}) => {
        // The `= {}` above lets a reply of undefined through. Without a `bombMsg`, the sprite
        // keeps no picture.
        if (bombMsg) this.tips.loadImage(bombMsg);
      }, 'ignore');
    // Checked once, at load. If the arena opens later, the invitations start only when this screen
    // is loaded again.
    if (this.modelFight.active && isOpen('modelFight')) {
      // Bubbles are due about 3, 123 and 243 seconds after loading, and so on. Each is gone after
      // 5.2 seconds, fade included, so two don't overlap.
      this.every(CALL_EVERY, () => this.callToArena(), undefined, FIRST_CALL);
    }
  }

  override start() {
    // The three small cards are passed as their common column, not one by one.
    openWindows([this.modelNormal, this.modelHappy, this.column]);
  }

  private callToArena() {
    // Read at each call rather than once, so a message that arrives or changes later is used.
    // Without one, this round is skipped and the timer goes on.
    const message = gx.account.initConfig.msg;
    if (message) this.modelFight.addChild(callBubble(message));
  }

  open(name: ModeName) {
    if (!isOpen(name)) {
      // A closed resort ignores the tap silently; the other modes that come through here tell the
      // player that they are under maintenance.
      if (name !== 'modelResort') Toast('维护中，敬请期待').show();
      return;
    }
    // The type annotation is needed because `modes` is declared `as const`: its entries have
    // different keys, and `layer` or `event` couldn't be read from all of them. The happy mode,
    // for example, has a layer but no event, so it opens without a report.
    const { layer, event }: Mode = modes[name];
    if (event) newBuryingPoint(event);
    if (layer) gx.SceneManager.loadLayer(layer);
  }

  /** While the warhead mode is closed, its card opens the score ranking. While it is open, a tap does nothing. */
  onWarheadClick() {
    if (isOpen('modelWarhead')) return;
    // The list is fetched at the tap, so the ranking opens with the current score event, not one
    // remembered from an earlier visit.
    Linker('GetFishRankTabList')
      .for(this)
      .holding(this.rankLock)
      .request((list) => openRanking('score', 'btnScore', readRankEvents(list).score), 'ignore');
  }

  /** Opens the arena's layer and passes it to the callback. */
  openArenaLayer(shown: (layer: unknown) => void) {
    // Unlike `open`, this neither checks the arena's switch nor reports an event. The caller has
    // to decide whether the player may enter.
    gx.SceneManager.loadLayer(modes.modelFight.layer, shown);
  }
}

/** It points at the card's title from within the card, as buttons may lie above the card. */
function callBubble(message: string) {
  // `active` overrides the hidden state in which TipBubble starts, and so sets off its pop-up
  // animation. A message of 10 characters makes a bubble 10 * 23 + 32 = 262 wide before scaling;
  // long ones stop at 330.
  const bubble = build(<TipBubble tip={message} points="down" y={-14} zOrder={1} active />);
  // The bubble removes itself at the end. Otherwise the card would gain another child at every
  // call.
  bubble.run(sequence(delay(CALL_STAYS), fadeOut(0.2), removeSelf()));
  return bubble;
}

/**
 * The sizes depend on each other: three small cards and two gaps fill the height of a large one, 3
 * * 132 + 2 * 12 = 420. Across, 370 + 370 + 250 and two gaps of 24 make 1038, within the row's
 * 1100.
 */
const LARGE = { width: 370, height: 420 };
const SMALL = { width: 250, height: 132 };

export default screen(ModelSelect, (select, part) => (
  <Layout type="row" gapX={24} width={1100} height={LARGE.height}>
    <ModeCard
      {...LARGE}
      mode="modelNormal"
      ref={part.modelNormal}
      ground="floor-9"
      title="经典渔场"
      click={() => select.open('modelNormal')}
    >
      <FittedFish kind="fish_hetun" width={86} height={80} x={-110} y={-84} />
      <FittedFish kind="fish_jinshayu" width={350} height={210} x={4} y={20} />
      <FittedFish kind="fish_hudieyu" width={84} height={84} x={120} y={-86} />
      <PotPlate roomId={ROOM.dragonPalace} showsAnyPot x={14} y={150} />
    </ModeCard>
    <ModeCard
      {...LARGE}
      mode="modelHappy"
      ref={part.modelHappy}
      look="window-epic"
      ground="floor-2"
      title="欢乐渔场"
      click={() => select.open('modelHappy')}
    >
      <FittedFish kind="fish_zimojing" width={220} height={220} x={-70} y={64} />
      <FittedFish kind="fish_haidao3" width={300} height={290} x={66} y={20} />
      <Sprite ref={part.tips} width={330} height={120} />
    </ModeCard>
    <Layout nodeRef={part.column} type="column" gapY={12} width={SMALL.width} height={LARGE.height}>
      <ModeCard
        {...SMALL}
        mode="modelFight"
        ref={part.modelFight}
        look="window-gold"
        ground="floor-201"
        title="竞技场"
        click={() => select.open('modelFight')}
      >
        <Sprite picture="icon-arena" width={72} height={72} y={17} />
      </ModeCard>
      <ModeCard
        {...SMALL}
        mode="modelWarhead"
        ref={part.modelWarhead}
        look="window-epic"
        ground="floor-4"
        title="弹头场"
        closedText="查看积分榜"
        click={() => select.onWarheadClick()}
      >
        <Sprite picture="warhead3" width={52} height={52} x={-80} y={-30} />
      </ModeCard>
      <ModeCard
        {...SMALL}
        mode="modelResort"
        ref={part.modelResort}
        ground="floor-1"
        title="度假村"
        click={() => select.open('modelResort')}
      >
        <Sprite picture="boat" width={61} height={70} y={19} />
      </ModeCard>
    </Layout>
  </Layout>
));
