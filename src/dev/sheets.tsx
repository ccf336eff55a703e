import { build, Label, type Node } from '#engine';
import { PopupFrame, PushButton, text } from '#ui';

/** The kit's pieces side by side. */
const kit = () =>
  build(
    <node name="kit" width={1280} height={720}>
      <PopupFrame title="支付提示" width={620} height={400} x={-300} y={120}>
        <Label {...text.body} string="您已取消支付" y={40} />
        <PushButton text="重新支付" y={-110} x={120} />
        <PushButton text="取消" look="plain" y={-110} x={-120} />
      </PopupFrame>
      <PushButton text="领取" x={120} y={250} />
      <PushButton text="取消" look="plain" x={120} y={160} />
      <PushButton text="￥6.00" look="gold" x={120} y={70} />
      <PushButton text="确定" look={'green' as never} x={340} y={250} />
      <PushButton text="删除" look="danger" x={340} y={160} />
    </node>,
  );

/** What the development page can show beside the screens. */
export const sheets: Record<string, () => Node> = { kit };
