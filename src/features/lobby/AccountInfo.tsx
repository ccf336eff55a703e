/*
 * Draws the player's avatar, name, level and balances from `gx.account`, and opens the popups
 * behind them. Four account events lead to the same redraw, `setUserInfo`, which ends by working
 * out the upgrade button and the row around it. What depends on the shop, VIP and bag features is
 * set once in `onLoad`. That has to come before the first redraw, because the row's visibility is
 * read from the VIP button's state.
 */
import {
  Button,
  Component,
  Digits,
  having,
  Label,
  Layout,
  type Node,
  type NodeProps,
  Sprite,
  screen,
} from '#engine';
import { gx, newBuryingPoint, Popup } from '#framework';
import {
  bridge,
  EVENT_COINS_CHANGE,
  EVENT_JEWELS_CHANGE,
  EVENT_NEW_DAY,
  EVENT_REFRESH_ACCOUNT,
  EVENT_USERINFO_CHANGE,
  isOn,
} from '#platform';
import {
  Avatar,
  BadgeDot,
  IconButton,
  NotifyBadge,
  notifyBadge,
  Panel,
  PushButton,
  RollingLabel,
  TOUCH_SIZE,
  text,
} from '#ui';
import { hasSeenPrivilegesToday, PRIVILEGES_BADGE } from './privileges/badge.ts';

/** The bar at the top of the lobby with the player's name and balances. */
export class AccountInfo extends Component {
  playerHead!: Button;
  userNickName!: Label;
  playerLevel!: Label;
  userGoldAmount!: RollingLabel;
  userDiamondAmount!: RollingLabel;
  /** The parent of `accountUpgradeBtn` and `vipButton`. */
  offers!: Node;
  accountUpgradeBtn!: Node;
  goldButton!: Node;
  diamondButton!: Node;
  vipButton!: Node;
  /** The avatar last drawn, and whether it had the noble frame. */
  private cacheHeadUrl?: string;
  private cacheHeadFrame?: boolean;

  /**
   * Looked up at each use, so the bar keeps no account of its own.
   */
  private get account() {
    return gx.account;
  }

  override onLoad() {
    for (const event of [
      EVENT_REFRESH_ACCOUNT,
      EVENT_USERINFO_CHANGE,
      EVENT_COINS_CHANGE,
      EVENT_JEWELS_CHANGE,
    ]) {
      // A change of coins also rewrites the name and level, which is cheap; the avatar has its own
      // check in `setUserInfo`.
      this.listen(this.account, event, () => this.setUserInfo());
    }
    // Buying needs the shop feature and a host other than WEIXIN_IOS. Only the plus buttons are
    // hidden otherwise; the balances stay in view.
    const sells = isOn('shop') && !bridge.isType('WEIXIN_IOS');
    this.goldButton.active = sells;
    this.diamondButton.active = sells;
    this.vipButton.active = isOn('vipPrivilege');
    // A click on the avatar opens the bag, so without that feature the avatar is still drawn but
    // can't be pressed.
    this.playerHead.disabled = !isOn('userBag');
    this.setUserInfo();
    this.account.getAccountIsBind();
    this.nextFrame(() => this.showPrivilegesBadge());
    // Whether the privileges were seen "today" changes with the day, so the badge is worked out
    // again then.
    this.listen(this.account, EVENT_NEW_DAY, () => this.showPrivilegesBadge());
  }

  private showPrivilegesBadge() {
    // Passes false as well as true, so a badge that no longer applies is taken away: once the
    // privileges have been seen today, the result is false even with the feature on.
    notifyBadge(PRIVILEGES_BADGE, !hasSeenPrivilegesToday() && isOn('accountPrivileges'));
  }

  setUserInfo() {
    const { userHead, _nobleHead, userName, playerLevel, coins, jewels } = this.account;
    // Either difference is enough. A player who gains the noble frame but keeps the same picture
    // still gets a new avatar, while a mere change of coins loads nothing.
    if (userHead !== this.cacheHeadUrl || _nobleHead !== this.cacheHeadFrame) {
      this.cacheHeadUrl = userHead;
      this.cacheHeadFrame = _nobleHead;
      this.account.setHeadImage(userHead, this.playerHead.node, 'unFrame');
    }
    this.userNickName.string = userName;
    this.playerLevel.string = playerLevel;
    this.userGoldAmount.setNum(coins);
    this.userDiamondAmount.setNum(jewels);
    this.initUpgradeView();
  }

  initUpgradeView() {
    // Worked out at each redraw, because `canBindPhone` turns false after a binding.
    this.accountUpgradeBtn.active = this.account.canBindPhone && !bridge.isType('BAIDU_ANDROID');
    // The row stays as long as one of its two buttons shows. With VIP off and the phone already
    // bound, both are inactive and the row goes too.
    this.offers.active = this.accountUpgradeBtn.active || this.vipButton.active;
  }

  onOpenBagPop() {
    Popup('BagPop').show();
  }

  onVipClick() {
    newBuryingPoint('A_VELQUIN0114000837');
    Popup('VipPrivilegeNewPop').show((pop) => {
      pop.fromStr = 'home';
    });
  }

  onOpenAccoundBindPop() {
    // Checked again at the click, since the account may have changed after the button was last
    // drawn.
    if (!this.account.canBindPhone) return;
    // `PhoneBindPop` gives true only after a successful binding; a form that is closed without one
    // leaves the row as it is.
    Popup('PhoneBindPop').show(undefined, (isBound) => isBound && this.initUpgradeView());
  }

  onGoldOpenShopPop() {
    newBuryingPoint('A_VELQUIN0114000925');
    gx.PopupManager.showShopPop('gift');
  }

  onDiamondOpenShopPop() {
    newBuryingPoint('A_VELQUIN0114000922');
    gx.PopupManager.showShopPop('gift');
  }
}

interface BalanceProps extends NodeProps {
  icon: string;
  font: string;
  /**
   * The width of the purse, from which the parts are placed. At 270 the icon sits at 16 - 135 =
   * -119, the plus at 135 - 22 = 113, and the digits may take 270 - 104 = 166.
   */
  width: number;
  amount: (it: RollingLabel) => void;
  /** Receives the button that buys more of the currency. */
  more: (it: Node) => void;
  buy: () => void;
}

/** The player's balance of one currency. */
const Balance = ({ icon, font, width, amount, more, buy, ...rest }: BalanceProps) => (
  <Panel {...rest} picture="purse" width={width} height={50}>
    <Sprite picture={icon} width={60} height={60} x={16 - width / 2} />
    <RollingLabel
      ref={amount}
      rollingType="ALL_ROLLING"
      rollingTime={0.8}
      also={having(Digits, { font, size: 30, fit: width - 104 })}
    />
    <node ref={more} width={TOUCH_SIZE} height={TOUCH_SIZE} x={width / 2 - 22} click={buy}>
      <Sprite picture="plus" width={44} height={46} />
    </node>
  </Panel>
);

// The login screen already builds it, to load its pictures.
export default screen(AccountInfo, (bar, part) => (
  <node left={0} right={0} top={0} height={100}>
    <Button ref={part.playerHead} width={92} height={92} left={16} top={12} click={() => bar.onOpenBagPop()}>
      <Avatar head={gx.AccountManager?.userHead} frame="unFrame" size={92} />
      <Sprite picture="head-frame" width={98} height={98} />
      <BadgeDot x={38} y={38} also={having(NotifyBadge, { notifyTypes: [PRIVILEGES_BADGE] })} />
    </Button>
    <Sprite picture="round" width={40} height={42} left={78} top={70}>
      <Label {...text.count} ref={part.playerLevel} size={20} y={1} />
    </Sprite>
    <Layout type="column" alignX="left" left={128} top={12} width={230} height={100}>
      <Label {...text.count} ref={part.userNickName} size={24} fit={208} />
      <Layout nodeRef={part.offers} alignX="left" gapX={8} width={230} height={TOUCH_SIZE}>
        <IconButton
          round
          nodeRef={part.vipButton}
          icon="icon-vip"
          caption="VIP"
          width={TOUCH_SIZE}
          height={TOUCH_SIZE}
          click={() => bar.onVipClick()}
        />
        <PushButton
          nodeRef={part.accountUpgradeBtn}
          text="账号升级"
          look="green"
          width={140}
          height={TOUCH_SIZE}
          click={() => bar.onOpenAccoundBindPop()}
        />
      </Layout>
    </Layout>
    <Balance
      icon="coin"
      font="gold"
      width={270}
      left={360}
      top={22}
      amount={part.userGoldAmount}
      more={part.goldButton}
      buy={() => bar.onGoldOpenShopPop()}
    />
    <Balance
      icon="jewel"
      font="white"
      width={220}
      left={666}
      top={22}
      amount={part.userDiamondAmount}
      more={part.diamondButton}
      buy={() => bar.onDiamondOpenShopPop()}
    />
  </node>
));
