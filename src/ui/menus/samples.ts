/*
 * Prepares the `PopupTab` sample by opening it with the tab '系统公告'.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  PopupTab: (tab) => tab.initTabView('系统公告'),
} satisfies Samples;
