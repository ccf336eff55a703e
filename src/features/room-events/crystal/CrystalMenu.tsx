/*
 * Keeps a crystal counter on screen and leads from it to the exchange, the handbook and the
 * ranking. The amount lives in the shared `crystals()` object, whose events make the menu redraw
 * it, while an account refresh makes the menu fetch it again. Two introductions depend on stored
 * flags: a welcome when the menu starts, and a hint at the exchange button on a catch of crystals.
 */
import { Component, Digits, easings, moveTo, type Node, Sprite, scaleTo, screen, sequence } from '#engine';
import { gx, newBuryingPoint, Popup, Prefaber } from '#framework';
import { EVENT_REFRESH_ACCOUNT, HIT_CRYSTAL_FISH, REFRESH_USER_INFO } from '#platform';
import { MenuButton } from '#src/room/menus/menu-button.tsx';
import { keepLoading, Panel, Sparkles } from '#ui';
import { crystals } from './parts.tsx';

const SIZE = { width: 420, height: 92 };
/** Far enough to be off the screen. */
const HIDDEN_Y = 160;
const HINT_SECONDS = 5;
const HINT_OFFSET = 120;
const ACTOR_ORDER = 1000;

/** Shows the player's crystals at the top of the crystal room, and opens their exchange, the handbook and the ranking. */
export class CrystalMenu extends Component {
  tray!: Node;
  amount!: Digits;
  exchangeButton!: Node;
  rankBtn!: Node;
  /**
   * The hint nodes now on screen, owned by this menu; empty when none are shown.
   */
  private hints: Node[] = [];

  /**
   * The listeners are registered before the first load, because the load has no display callback
   * here and the amount is drawn in answer to events.
   */
  override start() {
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => crystals().refreshCrystalInfo());
    this.listen(crystals(), REFRESH_USER_INFO, () => this.showAmount());
    this.listen(crystals(), HIT_CRYSTAL_FISH, () => this.onCrystalsCaught());
    keepLoading(this, (...ends) => crystals().refreshCrystalInfo(...ends));
    this.tray.run(moveTo(0.6, 0, 0, easings.elastic(3).out));
    this.showGuideActor();
  }

  /**
   * The list closes with undefined when no offer was chosen. The test must not be for a falsy
   * value, since index 0 is the first offer.
   */
  onExchange() {
    this.hideHints();
    Popup('CrystalExchangeListPop').show(undefined, (index) => {
      if (index === undefined) return;
      Popup('CrystalExchangePop').show((pop) => pop.init(index));
    });
  }

  onHandbook() {
    newBuryingPoint('A_VELQUIN0117001031');
    Popup('CrystalHandbookPop').show();
  }

  onClickRank() {
    Popup('HunterRankPop').show();
  }

  private showAmount() {
    this.amount.string = `:${crystals().amount}`;
  }

  /**
   * Appears when the stored flag is 1, which is compared as a number because storage may return
   * text. The flag is cleared before loading, so a second menu does not show the welcome again.
   */
  private showGuideActor() {
    if (Number(gx.GameManager.getItem('showCrystalGuideActor')) !== 1) return;
    gx.GameManager.setItem('showCrystalGuideActor', 0);
    Prefaber('CrystalGuideActor').attachTo(Popup.getScript().node, ACTOR_ORDER).load();
  }

  /**
   * Updates the counter on every catch, but shows the hint once. If the guide is not available
   * yet, the flag stays unset and a later catch tries again.
   */
  private onCrystalsCaught() {
    this.showAmount();
    this.amount.node.run(sequence(scaleTo(0.12, 1.4), scaleTo(0.2, 1)));
    const guide = gx.ControlManager?.menuLayer?.guide;
    if (!guide || String(gx.GameManager.getItem('GUIDE_CRYSTAL')) === 'true') return;
    gx.GameManager.setItem('GUIDE_CRYSTAL', 'true');
    const { x, y } = this.exchangeButton;
    this.hints = [
      guide.showTap(x, y, this.tray),
      guide.showTips(x + HINT_OFFSET, y - HINT_OFFSET, '魔晶可以兑换弹头和金币哦！', 0, this.tray),
    ];
    // Opening the exchange may have removed the hints before this runs; `hideHints` then finds an
    // empty list.
    this.after(HINT_SECONDS, () => this.hideHints());
  }

  /**
   * `splice(0)` empties the list while handing over its nodes, so a repeated call destroys nothing
   * twice.
   */
  private hideHints() {
    for (const hint of this.hints.splice(0)) hint.destroy();
  }
}

export default screen(CrystalMenu, (menu, part) => (
  <node {...SIZE}>
    <node ref={part.tray} y={HIDDEN_Y}>
      <Panel picture="crystal-tray" {...SIZE} />
      <Sprite picture="magicCrystal" width={64} height={64} x={-170} />
      <Sparkles width={50} height={50} x={-170} count={2} />
      <Digits ref={part.amount} font="gold" size={34} fit={96} x={-90} />
      <MenuButton
        nodeRef={part.exchangeButton}
        icon="warhead1"
        caption="兑换"
        tone="gold"
        x={0}
        click={() => menu.onExchange()}
      />
      <MenuButton icon="icon-rules" caption="图鉴" tone="purple" x={80} click={() => menu.onHandbook()} />
      <MenuButton
        nodeRef={part.rankBtn}
        icon="icon-rank"
        caption="排行"
        tone="purple"
        x={160}
        click={() => menu.onClickRank()}
      />
    </node>
  </node>
));
