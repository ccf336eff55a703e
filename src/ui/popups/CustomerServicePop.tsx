/*
 * Shows the customer service contact in a framed popup, with a button that passes it to the host
 * for copying and confirms with a toast. The contact comes from `CCGlobal.customerService`, which
 * is read for the label, for the button's state and again on the click.
 */
import { Component, Label, Sprite, screen } from '#engine';
import { CCGlobal, callHost, Toast } from '#framework';
import { PushButton } from '../kit/buttons.tsx';
import { PopupFrame } from '../kit/frame.tsx';
import { Panel } from '../kit/panel.tsx';
import { text } from '../theme.ts';

/** Shows how to contact customer service. */
export class CustomerServicePop extends Component {
  readonly outsideClose = false;

  onCopyClick() {
    callHost('copyText', CCGlobal.customerService);
    Toast('复制成功').show();
  }
}

/**
 * With an empty contact the label reads '暂未开通' and the copy button is disabled, so a tap does not
 * reach `onCopyClick` with nothing to copy.
 */
export default screen(CustomerServicePop, (pop) => (
  <PopupFrame title="联系客服" width={760} height={460}>
    <Sprite picture="icon-service" width={110} height={110} x={-260} y={70} />
    <Label
      {...text.body}
      string="如您在游戏中遇到任何问题，欢迎您添加客服QQ进行咨询："
      wrap={440}
      align="left"
      lineHeight={36}
      x={60}
      y={84}
    />
    <Panel picture="input" width={440} height={72} x={60} y={-6}>
      <Label {...text.gold} string={CCGlobal.customerService || '暂未开通'} size={36} fit={400} />
    </Panel>
    <Label {...text.hint} string="我们会在第一时间帮您解决~" x={60} y={-68} />
    <PushButton
      text="复制"
      disabled={!CCGlobal.customerService}
      x={60}
      y={-144}
      click={() => pop.onCopyClick()}
    />
  </PopupFrame>
));
