/*
 * Fills the `SendWarheadPop` sample with the `warhead3` prop and its `sendContent` view.
 */
import { gx } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  SendWarheadPop(pop) {
    pop.initData(gx.account.propsConfig.getPropByName('warhead3'));
    pop.initView('sendContent');
  },
} satisfies Samples;
