/*
 * Builds a fold-out row of entries and decides which of them show. On load, the arena and exchange
 * entries are set from the cannon level, the feature switches and, for the exchange, the room; the
 * sign-in entry waits for a server reply. `bindBadge` reads the entries' `active` flags to choose
 * what the outer red dot follows, so it has to run after they are set, and again when the sign-in
 * entry changes.
 */
import { Component, easings, moveTo, type Node, scaleTo, screen, sequence } from '#engine';
import { gx, Linker, newBuryingPoint, Popup, ROOM } from '#framework';
import { EVENT_NEW_DAY, isOn } from '#platform';
import { loadOnto } from '#src/room/menus/helpers.ts';
import { MenuBadge, MenuButton } from '#src/room/menus/menu-button.tsx';
import { FoldRow, type FoldRowPanel } from '#src/ui/menus/fold-row.tsx';
import { keepRequesting, NotifyBadge, notifyBadge } from '#ui';

const FIGHT_LEVEL = 100;
const EXCHANGE_LEVEL = 35;

const { in: falling, out: rising } = easings.cubic;
/**
 * These are positions, not steps: the node swings between 50 and -30, then 35 and -20, then 25 and
 * -10, then up to 20, and the last move brings it back to 0. Rising slows towards the top and
 * falling gathers speed, like a bounce.
 */
const jump = sequence(
  moveTo(0.22, 0, 50, rising),
  moveTo(0.22, 0, -30, falling),
  moveTo(0.18, 0, 35, rising),
  moveTo(0.18, 0, -20, falling),
  moveTo(0.15, 0, 25, rising),
  moveTo(0.15, 0, -10, falling),
  moveTo(0.13, 0, 20, rising),
  moveTo(0.13, 0, 0, falling),
);

const pulse = sequence(
  scaleTo(0.23, 1.45, easings.sine.in),
  scaleTo(0.1, 0.9, easings.sine.in),
  scaleTo(0.03, 1, easings.sine.in),
);

function recordWithBalances(eventId: string) {
  const { phoneConfig, jewels } = gx.account;
  newBuryingPoint(eventId, { Telephone_amount: phoneConfig.fragmentNum, diamond_num: jewels });
}

/** A fold-out of what the player can get for free. */
export class FreeAwardsButton extends Component {
  foldPanel!: FoldRowPanel;
  exchangeButton!: Node;
  payTurntableButton!: Node;
  fightButton!: Node;
  newStarButton!: Node;
  redPoint!: Node;
  moveNode!: Node;

  override onLoad() {
    const { ownCannonLevel, roomConfig } = gx.account;
    recordWithBalances('A_VELQUIN0115000969');
    this.fightButton.active = ownCannonLevel >= FIGHT_LEVEL && isOn('fight');
    this.exchangeButton.active =
      isOn('exchange') && ownCannonLevel >= EXCHANGE_LEVEL && roomConfig.enterRoomId === ROOM.shallows;
    loadOnto('SeizeTreasureButton', this.foldPanel.menuPanel);
    // Without sign-in there is nothing to request, so the badge is bound once and no new-day
    // listener is added.
    if (!isOn('sign')) return this.bindBadge();
    this.checkNewStar();
    this.listen(gx.account, EVENT_NEW_DAY, () => this.checkNewStar());
  }

  /**
   * Binds twice: at once, so that the dot works while the reply is pending, and again when the
   * reply has shown or hidden the entry.
   */
  private checkNewStar() {
    this.bindBadge();
    keepRequesting(this, Linker('GetSignInInfo'), ({ isNewSevenSign }) => {
      // Compared as text, so that both the number 1 and the string "1" count as yes.
      const shows = String(isNewSevenSign) === '1';
      this.newStarButton.active = shows;
      if (shows) notifyBadge('signin', !gx.account.isTodaySigned);
      this.bindBadge();
    });
  }

  private bindBadge() {
    const types = ['task', 'payTurntable'];
    // The type of a hidden entry is left out; otherwise the dot could light up with nothing in the
    // row to explain it.
    if (this.exchangeButton.active) types.push('exchange');
    if (this.newStarButton.active) types.push('signin');
    this.redPoint.getComponent(NotifyBadge)?.bindNotifyTypes(types);
  }

  /** Draws the player's eye to the button. */
  runJumpAction() {
    // A jump still running would compete with the new one for the node's position.
    this.moveNode.stopActions();
    this.moveNode.run(jump);
  }

  /** Adds the arena's entry, and opens the row to show it. */
  revealFightButton() {
    this.fightButton.active = true;
    this.nextFrame(() => {
      this.foldPanel.showPanel();
      this.fightButton.run(pulse, () => {
        this.foldPanel.showTimer = 0;
      });
    });
  }

  onFreeAwardsButton() {
    newBuryingPoint('A_VELQUIN0115000076');
  }

  onExchange() {
    Popup('ExchangeShopPop')
      .outsideClose(true)
      .show((pop) => pop.setFirstSate());
  }

  onPayTurntable() {
    recordWithBalances('A_VELQUIN0115000971');
    Popup('PayTurntablePop').show();
  }

  onFight() {
    gx.SceneManager.setHomeShowLayer('ArenaLayer').loadScene('HomeScene');
  }

  onNewStar() {
    gx.PopupManager.signPop();
  }
}

export default screen(FreeAwardsButton, (it, part) => (
  <FoldRow
    ref={part.foldPanel}
    button={
      <MenuButton
        name="button"
        nodeRef={part.moveNode}
        icon="icon-gift"
        caption="免费福利"
        tone="green"
        click={() => it.onFreeAwardsButton()}
      >
        <MenuBadge nodeRef={part.redPoint} types={[]} />
      </MenuButton>
    }
  >
    <MenuButton
      nodeRef={part.exchangeButton}
      icon="icon-exchange"
      caption="兑换"
      tone="green"
      badges={['exchange']}
      click={() => it.onExchange()}
    />
    <MenuButton
      nodeRef={part.payTurntableButton}
      icon="icon-wheel"
      caption="充值转盘"
      tone="purple"
      badges={['payTurntable']}
      click={() => it.onPayTurntable()}
    />
    <MenuButton
      nodeRef={part.fightButton}
      icon="icon-arena"
      caption="竞技场"
      tone="red"
      click={() => it.onFight()}
    />
    <MenuButton
      nodeRef={part.newStarButton}
      icon="menu-new-star"
      caption="新星计划"
      badges={['signin']}
      active={false}
      click={() => it.onNewStar()}
    />
  </FoldRow>
));
