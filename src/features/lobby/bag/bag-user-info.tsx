/*
 * Draws the player's profile from the account and passes on the taps on its buttons. A single
 * method redraws the account's values, on loading and on three account events, so code that
 * changes the account does not have to touch this view. The avatar, renaming and leaving go
 * through callbacks that the surrounding page supplies. Copying the id, the help and the
 * privileges are handled here.
 */
import {
  Button,
  Component,
  easings,
  Label,
  Layout,
  type Node,
  type ProgressBar,
  RichText,
  Sprite,
  screen,
} from '#engine';
import { gx, Popup, Toast } from '#framework';
import { bridge, EVENT_REFRESH_ACCOUNT, EVENT_USERINFO_CHANGE, EVENT_VIPLEVEL_CHANGE, isOn } from '#platform';
import { BadgeDot, IconButton, Meter, NotifyBadge, Panel, PushButton, text } from '#ui';
import { markPrivilegesSeen, PRIVILEGES_BADGE } from '../privileges/badge.ts';

/** The profile: avatar, name, level, id and VIP level, with the buttons that change them. */
export class BagUserInfo extends Component {
  head!: Node;
  nickName!: Label;
  level!: Label;
  experience!: ProgressBar;
  userId!: Label;
  vipLevel!: Label;
  renameButton!: Node;
  bindButton!: Node;
  privilegesButton!: Node;
  helpLink!: Node;
  onHead?: (headType: number) => void;
  onRename?: () => void;
  /** Closes the page. */
  onLeave?: () => void;
  /**
   * Reported by setHeadImage() and passed on when the avatar is tapped. It is 0 until the first
   * report.
   */
  private headType = 0;

  override onLoad() {
    const account = gx.account;
    // Each event causes a full redraw, so it does not matter which of the values has changed.
    for (const event of [EVENT_USERINFO_CHANGE, EVENT_REFRESH_ACCOUNT, EVENT_VIPLEVEL_CHANGE]) {
      this.listen(account, event, () => this.draw());
    }
    // These switches are read once, on loading. Unlike the bind button, the three nodes do not
    // follow later changes while the page is open.
    this.renameButton.active = isOn('change_name');
    this.privilegesButton.active = isOn('accountPrivileges');
    this.helpLink.active = Boolean(gx.ChannelManager.isSDKYKLogin);
    this.draw();
  }

  private draw() {
    const account = gx.account;
    const { playerExps, upgradeExps } = account;
    // Receives the type of the avatar from setHeadImage(), so that the dialog for changing it can
    // start from the current one.
    const keepType = ({ headType }: { headType: number }) => {
      this.headType = headType;
    };
    account.setHeadImage(account.userHead, this.head, 'ownFrame', keepType, 1.5);
    this.nickName.string = account.userName;
    this.level.string = `Lv.${account.playerLevel}`;
    // An upgradeExps of 0 means that there is no further level: the bar is full and the text says
    // so, which also avoids dividing by zero. With 50 of 200 the bar stands at 0.25.
    this.experience.progress = upgradeExps ? playerExps / upgradeExps : 1;
    // Relies on the meter having a label node called "text"; without it this line throws.
    this.experience.node.find('text', Label)!.string = upgradeExps
      ? `${playerExps}/${upgradeExps}`
      : '已满级';
    this.userId.string = account.userId;
    this.vipLevel.string = `VIP${account.vipLevel}`;
    // Set on each redraw, so the button goes away once a visitor has bound an account and an event
    // arrives.
    this.bindButton.active = account.isVisitor;
  }

  /**
   * Hands over the type last reported for the avatar; without a callback the tap does nothing.
   */
  onHeadClick() {
    this.onHead?.(this.headType);
  }

  onCopyId() {
    Toast('复制成功').show();
    bridge('copyText', String(gx.account.userId)).called();
  }

  /**
   * The page closes first, so the binding dialog does not open on top of it.
   */
  onBindAccount() {
    this.onLeave?.();
    gx.ChannelManager.onBindAccount();
  }

  onBindHelp() {
    Popup('BindAccountHelpPop').slideIn(400).slideOut(400, 0.3, easings.back.in).show();
  }

  /**
   * Marks the privileges as seen before showing them, since the badge on this button announces
   * them.
   */
  onPrivileges() {
    markPrivilegesSeen();
    Popup('AccountRightsPop').show();
  }
}

/**
 * Shared by the two buttons at the right edge of the dark panel, which keeps them in one column.
 */
const SMALL_BUTTON = { width: 112, height: 64, x: 112 };
const WIDE_BUTTON = { width: 172, height: 68 };

/**
 * The head node is both the button and the place where the avatar is put, so the caption needs a
 * zOrder of 1 to stay above the picture. The meter starts without text because the first redraw
 * writes it.
 */
export const Profile = screen(BagUserInfo, (profile, part) => (
  <Panel picture="card-epic" width={392} height={576}>
    <Sprite picture="rays" width={200} height={200} y={184} opacity={130} />
    <Button
      name="head"
      nodeRef={part.head}
      width={144}
      height={144}
      y={192}
      click={() => profile.onHeadClick()}
    >
      <Label {...text.count} string="更换头像" size={20} y={-62} zOrder={1} />
    </Button>
    <Label {...text.count} ref={part.nickName} size={30} y={86} fit={204} />
    <IconButton
      name="rename"
      nodeRef={part.renameButton}
      icon="icon-edit"
      round
      width={64}
      height={64}
      x={146}
      y={86}
      click={() => profile.onRename?.()}
    />
    <Label {...text.gold} ref={part.level} x={-124} y={28} fit={84} />
    <Meter ref={part.experience} text="" width={244} x={46} y={28} />
    <Panel picture="well" width={356} height={148} y={-76} opacity={150} />
    <Label {...text.count} string="ID" size={26} x={-138} y={-42} />
    <Label {...text.heading} ref={part.userId} anchorX={0} x={-104} y={-42} fit={152} />
    <PushButton {...SMALL_BUTTON} text="复制" look="plain" y={-44} click={() => profile.onCopyId()} />
    <Sprite picture="icon-vip" width={48} height={48} x={-138} y={-106} />
    <Label {...text.gold} ref={part.vipLevel} size={30} anchorX={0} x={-106} y={-110} />
    <PushButton
      {...SMALL_BUTTON}
      text="查看"
      look="plain"
      y={-112}
      click={() => Popup('VipPrivilegeNewPop').show()}
    />
    <Layout gapX={8} width={360} height={68} y={-192}>
      <PushButton
        {...WIDE_BUTTON}
        nodeRef={part.bindButton}
        text="绑定账号"
        look="green"
        click={() => profile.onBindAccount()}
      />
      <PushButton
        {...WIDE_BUTTON}
        nodeRef={part.privilegesButton}
        text="账号特权"
        look="gold"
        click={() => profile.onPrivileges()}
      >
        <NotifyBadge notifyTypes={[PRIVILEGES_BADGE]} x={74} y={26}>
          <BadgeDot />
        </NotifyBadge>
      </PushButton>
    </Layout>
    <Button nodeRef={part.helpLink} width={220} height={64} y={-258} click={() => profile.onBindHelp()}>
      <RichText {...text.body} string="<u>绑定遇到问题</u>" size={20} y={10} />
    </Button>
  </Panel>
));
