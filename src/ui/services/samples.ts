/*
 * Puts each of these screens into a typical state with example data, through the same members that
 * other callers use.
 */
import { maintenance } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  DownloadProgress: (box) => {
    box.init('12.5MB');
    box.progress = 0.42;
  },
  ToastDefault: (notice) => {
    notice.message.string = '金币不足，进低倍场玩玩呗';
  },
  // The empty handlers are there to reveal the cancel button and the checkbox.
  ToastDialogPop: (dialog) =>
    dialog
      .setContent({ title: '确定退出房间吗？', tips: '退出后将返回大厅' })
      .onCancel(() => {})
      .onToggle(() => {}),
  TransferLayer: (screen) => {
    // Tips, animation, show, progress: `show` clears the text that `setProgress` then sets.
    screen.setTips('prepare');
    screen.setAnim('AnimTransferDefault');
    screen.show();
    screen.setProgress(0.6);
  },
  WaitingSign: (sign) => sign.display(true, ''),
  UpdateTipsPop: (pop) => pop.initContent(maintenance.notice),
} satisfies Samples;
