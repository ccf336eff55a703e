import { maintenance } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  UpdateTipsPop: (pop) => pop.initContent(maintenance.notice),
} satisfies Samples;
