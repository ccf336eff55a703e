/*
 * Offers a button for each layer above the scene: popup, toast, dialog, waiting screen, transition
 * and guide.
 */
import { Layout, stage } from '#engine';
import { Popup, Toast, Transfer, Waiting } from '#framework';
import { GuideShadow, PushButton, SeaBackdrop } from '#ui';

/** Runs the scene transition screen for some seconds. */
function travel() {
  Transfer.setTips('prepare').show();
  const timer = Toast.getScript().every(0.05, () => {
    // Starting from 0, a hundred steps of 0.05 seconds fill the bar in about five seconds.
    Transfer.progress += 0.01;
    if (Transfer.progress < 1) return;
    timer.cancel();
    Transfer.hide();
  });
}

const actions: Record<string, () => void> = {
  弹窗: () => Popup('UpdateTipsPop').show((pop) => pop.initContent('更多精彩活动尽在活动专区')),
  提示: () => Toast('绑定成功').show(),
  确认: () =>
    Toast('确定退出房间吗？')
      .dialogStyle()
      .show(
        () => Toast('已退出').show(),
        () => {},
      ),
  等待: () => Waiting.show(),
  转场: travel,
  // The path joins the layout's name and a key of this record, which is also the button's name, so
  // renaming either breaks the lookup.
  指引: () => GuideShadow(stage.scene?.find('actions/弹窗')).show(),
};

/** Buttons that try out the layers above the scene. */
export const services = () => (
  <node fill>
    <SeaBackdrop />
    <Layout name="actions" type="row" gapX={16} width={1280} height={80} y={-280}>
      {Object.entries(actions).map(([name, click]) => (
        <PushButton name={name} text={name} width={190} click={click} />
      ))}
    </Layout>
  </node>
);
