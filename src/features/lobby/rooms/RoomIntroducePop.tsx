/*
 * Describes rooms in a popup with one tab per room, and offers the way into the room that shows.
 * Both init and onTabChange end in showPage, which stores the room in data and the verdict in
 * isOpen. The button acts on these two fields, so they have to change together. It enters an open
 * room at once, sends the player to the VIP popup for a closed room with a VIP level, and
 * otherwise shows the cannon offer, whose success leads into the room.
 */
import {
  type Button,
  Component,
  Label,
  Layout,
  type Node,
  redraw,
  ScrollView,
  screen,
  stage,
  world,
} from '#engine';
import { closePopup, gx, Popup, Transfer } from '#framework';
import type { Room } from '#platform';
import { FittedFish } from '#src/room/art/sea-window.tsx';
import {
  colors,
  countText,
  ItemCell,
  type ItemCount,
  Panel,
  PopupFrame,
  PushButton,
  SectionHeading,
  Sparkles,
  spacing,
  TabBar,
  TOUCH_SIZE,
  text,
} from '#ui';
import { awardsOf, starsOf, vipOf, WITH_TABLES } from './descriptions.ts';

/** Milliseconds between buying a cannon level and entering the room, so that the player can see the awards. */
const ENTER_DELAY = 5000;
/** The first tab that is out of view until the list is scrolled. */
const FIRST_LOW_TAB = 6;

/** Describes the rooms, one page each, and enters one or opens the offer that meets its condition. */
export class RoomIntroducePop extends Component {
  /**
   * The screen at the end of the file fills these parts through its refs, so init and showPage
   * need a built popup.
   */
  scrollView!: ScrollView;
  tabs!: TabBar;
  infoLabel!: Label;
  rewardLayer!: Node;
  fishLayer!: Node;
  unlockState!: Label;
  unlockCondition!: Label;
  oneKeyUnlockBtn!: Button;
  shine!: Node;
  readonly rooms = gx.account.roomConfig.getRoomsIntroduceConfig();
  /** The room whose page shows, and whether the player may enter it. */
  data = this.rooms[0]!;
  isOpen = false;

  /**
   * A room that isn't in the list gives the tab index -1, but its page still shows, because
   * showPage takes the room itself.
   */
  init(room: Room) {
    this.tabs.selected = this.rooms.findIndex(({ id }) => id === room.id);
    this.showPage(room);
  }

  /**
   * The tabs are built from rooms in the same order, so a tab's place is also the room's index.
   */
  onTabChange(place: number) {
    const room = this.rooms[place];
    if (!room) return;
    if (place >= FIRST_LOW_TAB) this.scrollView.scrollToBottom();
    this.showPage(room);
  }

  private showPage(room: Room) {
    const { roomConfig, vipLevel } = gx.account;
    // A levelCondition of -1, which is also the default, means that the room has no upper limit on
    // the user's level. The condition line then names the cannon level instead.
    const { roomDescr, levelCondition = -1, enterBatteryLv } = room;
    const vip = vipOf(room);
    this.data = room;
    // Both parts are needed: a room that roomConfig reports as unlocked still counts as closed
    // while the player's VIP level is too low.
    this.isOpen = roomConfig.isRoomUnlcoked(room.id) && vipLevel >= vip;
    this.infoLabel.string = roomDescr ?? '';
    this.unlockState.string = this.isOpen ? '已开启' : '未开启';
    this.unlockState.color = this.isOpen ? colors.good : colors.bad;
    // With VIP level 3, cannon level 100 and no levelCondition, this reads "vip ≥3 炮等级>=100".
    // Without a VIP level the first part is left out.
    this.unlockCondition.string =
      (vip ? `vip ≥${vip} ` : '') +
      (levelCondition === -1 ? `炮等级>=${enterBatteryLv}` : `用户等级≤${levelCondition}`);
    this.oneKeyUnlockBtn.node.find('text', Label)!.string = this.isOpen ? '进入' : '一键解锁';
    this.shine.active = !this.isOpen;
    redraw(this.rewardLayer, awardsOf(room).map(award));
    redraw(this.fishLayer, starsOf(room).map(star));
  }

  /**
   * For a closed room the VIP level is looked at first, so a room that has one leads to the VIP
   * popup even if the player's VIP level is already high enough.
   */
  onOnekeyToUnlock() {
    const { data: room } = this;
    if (this.isOpen) {
      gx.SceneManager.enterGameRoom(room.id);
    } else if (vipOf(room)) {
      Popup('VipPrivilegeNewPop').show((pop) => {
        pop.fromStr = 'home';
      });
      closePopup(this);
    } else {
      // This popup stays open beneath the offer. If the offer ends without an unlock, the player
      // is back at the description.
      Popup('UpToOneHundredPop').show(
        (pop) => pop.init(room.extra.mark),
        (isUnlocked) => isUnlocked && this.onUnlocked(room),
      );
    }
  }

  private onUnlocked({ id, type }: Room) {
    // Remembered now, to be compared with the scene that is on stage when the wait ends.
    const scene = stage.scene;
    // The wait belongs to the world and not to this popup, which closes right away. A room with
    // tables gets no delay.
    world.after(type === WITH_TABLES ? 0 : ENTER_DELAY, () => {
      // The player may have left the lobby meanwhile, or be on the way out.
      if (stage.scene === scene && !Transfer.transfer) gx.SceneManager.enterGameRoom(id);
    });
    closePopup(this);
  }
}

const award = (item: ItemCount) => (
  <ItemCell item={item} count={countText(item, 'wanAbove')} quality="epic" />
);

/**
 * One featured fish above its display name, which is shrunk to fit the cell.
 */
const star = ({ kind, title }: ReturnType<typeof starsOf>[number]) => (
  <node width={176} height={130}>
    <FittedFish kind={kind} width={150} height={96} y={14} />
    <Label {...text.count} string={title} y={-52} fit={170} />
  </node>
);

/**
 * The height that one tab takes up. The scroll view is seven steps tall, so with nine rooms the
 * column is two steps taller than its window.
 */
const TAB_STEP = TOUCH_SIZE + spacing.small;

export default screen(RoomIntroducePop, (pop, part) => (
  <PopupFrame title="渔场介绍" width={1080} height={640}>
    <ScrollView ref={part.scrollView} width={210} height={TAB_STEP * 7} x={-390} y={-16}>
      <node width={210} height={TAB_STEP * pop.rooms.length}>
        <TabBar
          ref={part.tabs}
          vertical
          tabs={pop.rooms.map(({ name }) => name)}
          change={(place) => pop.onTabChange(place)}
          width={210}
          y={(-TAB_STEP * pop.rooms.length) / 2}
        />
      </node>
    </ScrollView>
    <node x={120}>
      <Panel picture="well" width={740} height={420} y={38} />
      <Label {...text.body} ref={part.infoLabel} wrap={680} y={208} />
      <SectionHeading title="渔场奖励" width={640} y={156} />
      <Layout nodeRef={part.rewardLayer} gapX={24} width={700} height={110} y={80} />
      <SectionHeading title="特色鱼种" width={640} y={-2} />
      <Layout nodeRef={part.fishLayer} gapX={20} width={700} height={130} y={-88} />
      <Label {...text.heading} ref={part.unlockState} anchorX={0} x={-350} y={-212} />
      <Label {...text.hint} ref={part.unlockCondition} anchorX={0} x={-350} y={-248} />
      <PushButton
        ref={part.oneKeyUnlockBtn}
        text="进入"
        width={260}
        height={84}
        x={230}
        y={-230}
        click={() => pop.onOnekeyToUnlock()}
      >
        <Sparkles nodeRef={part.shine} width={220} height={60} count={4} />
      </PushButton>
    </node>
  </PopupFrame>
));
