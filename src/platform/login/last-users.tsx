import { Component, easings, fadeTo, Label, moveTo, Sprite, screen, together } from '#engine';
import { Panel, text } from '#ui';
import { lastLogin } from './last-login.ts';

const WIDTH = 420;
const HEIGHT = 64;
const SLIDE_SECONDS = 0.3;

/** A row for a previous player and their login method. */
class UserRow extends Component {
  way!: Label;
  userName!: Label;
  isVisitor = false;

  /** Returns false if no such player is stored. */
  show(isVisitor: boolean) {
    const name = isVisitor ? lastLogin.visitor : lastLogin.account;
    this.isVisitor = isVisitor;
    this.way.string = isVisitor ? '游客登录' : '账号登录';
    this.userName.string = name ?? '';
    return name !== undefined;
  }
}

const Row = screen(UserRow, (_, part) => (
  <node width={WIDTH} height={HEIGHT}>
    <Panel picture="input" width={WIDTH} height={HEIGHT} />
    <Label {...text.hint} ref={part.way} x={-140} fit={110} />
    <Label {...text.heading} ref={part.userName} x={20} fit={200} />
  </node>
));

/** Shows the last player. If both a visitor and an account have played here, the other one can be selected. */
export class LastUsers extends Component {
  userInfo1!: UserRow;
  userInfo2!: UserRow;
  btnSwitch!: Sprite;
  /** Whether the other player's row is shown for selection. */
  private userChose = false;

  override onLoad() {
    const { isVisitor } = lastLogin;
    const isKnown = isVisitor !== undefined && this.userInfo1.show(isVisitor);
    this.userInfo1.node.active = isKnown;
    this.btnSwitch.node.active = this.userInfo2.show(!isVisitor) && isKnown;
  }

  /** Whether the selected player is a visitor; false if no player is known. */
  get isVisitor() {
    return this.userInfo1.isVisitor;
  }

  onSwitchClick() {
    if (!this.btnSwitch.node.active) return;
    this.userChose = !this.userChose;
    const { node } = this.userInfo2;
    const [y, opacity] = this.userChose ? [HEIGHT + 4, 255] : [0, 0];
    this.btnSwitch.node.rotation = this.userChose ? 90 : -90;
    node.active = true;
    node.stopActions();
    node.run(
      together(moveTo(SLIDE_SECONDS, 0, y, easings.sine.out), fadeTo(SLIDE_SECONDS, opacity)),
      (isThere) => {
        if (isThere) node.active = this.userChose;
      },
    );
  }

  onChoseClick() {
    const { isVisitor } = this;
    this.userInfo1.show(!isVisitor);
    this.userInfo2.show(isVisitor);
    this.onSwitchClick();
  }
}

export const UserChoice = screen(LastUsers, (users, part) => (
  <node width={WIDTH} height={HEIGHT}>
    <Row ref={part.userInfo2} active={false} opacity={0} click={() => users.onChoseClick()} />
    <Row ref={part.userInfo1} click={() => users.onSwitchClick()}>
      <Sprite ref={part.btnSwitch} picture="arrow" width={28} height={34} x={178} rotation={-90} />
    </Row>
  </node>
));
