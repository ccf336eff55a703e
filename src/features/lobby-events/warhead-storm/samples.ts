/*
 * Opens two popups with sample data; the log gets its rows after half a second.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  WarheadStormPop: (pop) => pop.init(),
  WarheadReceiveLogPop: (pop) =>
    pop.after(0.5, () =>
      pop.list.show([
        { propId: 100, propNum: 99_999 },
        { propId: 101, propNum: 2 },
      ]),
    ),
} satisfies Samples;
