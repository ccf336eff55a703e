/*
 * Shows a fixed list of numbered steps, and a button that closes the popup.
 */
import { Component, Label, Sprite, screen } from '#engine';
import { closePopup } from '#framework';
import { ListRow, PopupFrame, PushButton, text } from '#ui';

/**
 * The order gives the numbers, from 1. Rows start at y 152 and lie 74 apart, so the fourth is at
 * -70; a fifth would be at -144 and run into the button at -172.
 */
const STEPS = [
  '打开手机上的应用商店',
  '在“设置”中退出当前账号',
  '注册一个新账号并登录',
  '回到游戏，点击头像重新绑定',
];

/** Explains what to do when the host can't bind a visitor. */
export class BindAccountHelpPop extends Component {
  onUnderstood() {
    closePopup(this);
  }
}

export default screen(BindAccountHelpPop, (pop) => (
  <node>
    <PopupFrame name="BindHelpItem" title="绑定帮助" width={660} height={520} y={40}>
      {STEPS.map((step, index) => (
        <ListRow width={560} height={66} y={152 - index * 74}>
          <Sprite picture="round-gold" width={46} height={48} x={-240}>
            <Label {...text.count} string={String(index + 1)} y={2} />
          </Sprite>
          <Label {...text.body} string={step} anchorX={0} x={-200} />
        </ListRow>
      ))}
      <PushButton text="我知道了" width={220} y={-172} click={() => pop.onUnderstood()} />
    </PopupFrame>
  </node>
));
