/*
 * Shows eight built-in avatars as a grid of radio buttons and passes the confirmed one to the host
 * through the bridge. A tap only moves the mark and stores the index in `chosen`; `onConfirm`
 * sends that index, and the account changes when the host's reply arrives. `init` opens the dialog
 * with the given avatar selected and makes it ready to send again.
 */
import { Button, having, Layout, Sprite, screen } from '#engine';
import { gx, Toast } from '#framework';
import { bridge } from '#platform';
import { Avatar, CLICK_START, PushButton, RadioButton } from '#ui';
import { DialogFrame, InnerDialog } from './inner-dialog.tsx';

const HEADS = [0, 1, 2, 3, 4, 5, 6, 7];

/** Chooses one of the built-in avatars. The host saves it. */
export class ChangeHead extends InnerDialog {
  radio!: RadioButton;
  private chosen = 0;
  private isSending = false;

  override onLoad() {
    const buttons = this.radio.node.children.map((node) => node.getComponent(Button)!);
    this.radio.buttonArray = buttons;
    this.listen(this.radio.node, CLICK_START, ({ detail }) => {
      // The button's position serves as the avatar number, because `HEADS` runs from 0 in the
      // order of the children: the third button gives 2.
      this.chosen = buttons.indexOf(detail);
      for (const button of buttons) button.node.find('mark')!.active = button === detail;
    });
  }

  init(headType: number) {
    this.open();
    this.isSending = false;
    this.chosen = headType;
    this.radio.setState(headType);
  }

  onConfirm() {
    if (this.isSending) return;
    this.isSending = true;
    // Held from before the request, so that a late reply updates the account that asked for the
    // change.
    const account = gx.account;
    bridge('updateLocalAvatar', String(this.chosen))
      .listen('RES_UPDATE_LOCAL_AVATAR')
      .patiently()
      .finally((end) => {
        this.isSending = false;
        if (end !== 'success') Toast('修改头像失败').show();
      })
      .called(({ detail }) => {
        account.userHead = detail.msg;
        Toast('修改头像成功').show();
        // The component may be gone when the reply arrives. The account is updated all the same.
        if (this.isValid) this.close();
      });
  }
}

export const HeadChooser = screen(ChangeHead, (dialog, part) => (
  <DialogFrame dialog={dialog} title="修改头像" width={700} height={520}>
    <RadioButton
      ref={part.radio}
      also={having(Layout, { type: 'grid', gapX: 20, gapY: 16 })}
      width={580}
      height={272}
      y={48}
    >
      {HEADS.map((head) => (
        <Button name={`head-${head}`} width={128} height={128}>
          <Avatar head={head} size={120} />
          <node name="mark" active={false}>
            <Sprite picture="head-frame-own" width={128} height={128} />
            <Sprite picture="tick" width={52} height={48} x={44} y={-42} />
          </node>
        </Button>
      ))}
    </RadioButton>
    <PushButton text="确 定" width={220} y={-168} click={() => dialog.onConfirm()} />
  </DialogFrame>
));
