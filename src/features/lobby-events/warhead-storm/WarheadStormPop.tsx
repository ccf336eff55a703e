/*
 * Runs the popup that holds the two storm tabs, the boxes and the forge, and shows the phone
 * credit above them. `init` builds the boxes and hands them this popup as their host; the forge is
 * built later, on the first tab change. Through the host the boxes lock the tab bar while a
 * warhead is in use and report when the awards are closed. A flag on the device decides whether
 * the player is then led to the forge.
 */
import { Component, Label, type Node, Sprite, screen } from '#engine';
import { closePopup, gx, Linker, newBuryingPoint, Popup } from '#framework';
import { bridge, EVENT_PHONECHARGE_CHANGE } from '#platform';
import {
  CloseButton,
  FeatureFrame,
  GuideShadow,
  HelpButton,
  NewsLine,
  Panel,
  PushButton,
  TabBar,
  text,
} from '#ui';
import { BoxesTab, type StormHost, type StormWarheadNode } from './boxes.tsx';
import { ForgeTab, type StormForgeNode } from './forge.tsx';

/** A device key: the forge has been opened, and its guide shown. */
const FORGE_GUIDE = 'STORM_FORGE_GUIDE';
const TABS = ['炸宝箱', '锻造'];
/**
 * The index of the forge in `TABS`, and also of its button among the tab bar's children.
 */
const FORGE = 1;

const hasSeenForge = () => Boolean(gx.GameManager.getLocalStorage(FORGE_GUIDE));

/** The warhead storm: warheads blow boxes open, and the fragments in them are forged into prizes. */
export class WarheadStormPop extends Component implements StormHost {
  tabs!: TabBar;
  pages!: Node;
  credit!: Label;
  ruleButton!: Node;
  exitButton!: Node;
  isGuide = false;
  canChangeTab = true;
  private boxes?: StormWarheadNode;
  private forge?: StormForgeNode;

  override onLoad() {
    const account = gx.account;
    // Without a configured rule the button is hidden, so `onRule` has nothing to open.
    this.ruleButton.active = Boolean(account.initConfig.warheadStormRule);
    this.listen(account, EVENT_PHONECHARGE_CHANGE, () => this.showCredit());
    bridge.adapt('down', this.ruleButton, this.exitButton);
  }

  /**
   * Must store `isGuide` before the boxes are built, because their own `init` reads it from the
   * host, possibly before returning.
   */
  init(isGuide = false) {
    this.isGuide = isGuide;
    this.boxes = this.pages.addChildByClone(BoxesTab).init(this);
    this.showCredit();
  }

  private showCredit() {
    this.credit.string = `${gx.account.phoneConfig.yuan}元`;
  }

  onTab(index: number) {
    const showsForge = index === FORGE;
    // Created once and then kept, so switching tabs only toggles which of the two nodes is active.
    this.forge ??= this.pages.addChildByClone(ForgeTab);
    this.forge.node.active = showsForge;
    if (this.boxes) this.boxes.node.active = !showsForge;
    if (!showsForge) {
      // Coming back to the boxes drops the chosen warhead, and the aiming marks with it.
      this.boxes?.setUsingWarhead();
      return;
    }
    this.forge.clearSelect();
    if (hasSeenForge()) return;
    // Stored before the guide is shown, so on this device it is not started a second time, even if
    // the player leaves halfway.
    gx.GameManager.setLocalStorage(FORGE_GUIDE, '1');
    this.forge.showForgeGuide();
  }

  /**
   * The tab bar asks for this value through `mayChange` before it switches. The boxes set it to
   * false when a request starts and back to true when it fails or when the warhead's animation
   * ends.
   */
  setToggleInteractable(isOn: boolean) {
    this.canChangeTab = isOn;
  }

  /**
   * Called by the boxes after the awards are closed. Until the forge has been opened once on this
   * device, each finished box ends with a forced guide to the forge tab.
   */
  onBoomFinish() {
    if (hasSeenForge()) return;
    GuideShadow(this.tabs.node.children[FORGE])
      .setForce(true)
      .setCbk(() => {
        this.tabs.selected = FORGE;
      })
      .show();
  }

  onExchange() {
    // The shop spends phone credit, but the account emits an event only for gains.
    Popup('ExchangeShopPop').show(
      (shop) => shop.setFirstSate(0),
      this.whileValid(() => this.showCredit()),
    );
  }

  onRule() {
    Popup('WideRulePop').show((pop) => pop.init(gx.account.initConfig.warheadStormRule ?? ''));
  }

  onExit() {
    newBuryingPoint(this.tabs.selected === FORGE ? 'A_VELQUIN0116000206' : 'A_VELQUIN0116000203');
    closePopup(this);
  }
}

export default screen(WarheadStormPop, (pop, part) => (
  <FeatureFrame look="ember" title="弹头风暴" width={1180} height={670} y={-16} closable={false}>
    <TabBar
      ref={part.tabs}
      tabs={TABS}
      change={(index) => pop.onTab(index)}
      mayChange={() => pop.canChangeTab}
      width={340}
      x={-386}
      y={256}
    />
    <Panel picture="purse" width={180} height={52} x={310} y={256}>
      <Sprite picture="cardHF" width={60} height={60} x={-76} />
      <Label {...text.gold} ref={part.credit} size={24} x={18} fit={120} />
    </Panel>
    <PushButton
      text="兑换"
      look="green"
      width={124}
      height={66}
      x={472}
      y={254}
      click={() => pop.onExchange()}
    />
    <NewsLine link={() => Linker('WarheadHorseRace')} width={760} y={-276} />
    <HelpButton
      nodeRef={part.ruleButton}
      name="rules"
      size={66}
      x={516}
      y={-270}
      click={() => pop.onRule()}
    />
    <node nodeRef={part.pages} y={-6} />
    <CloseButton nodeRef={part.exitButton} x={574} y={319} click={() => pop.onExit()} />
  </FeatureFrame>
));
