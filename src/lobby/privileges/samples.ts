/*
 * Opens the popup with made-up figures once the server's table of levels has arrived.
 */
import { Linker } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  AccountRightsRulePop: (pop) =>
    Linker('GetAccountPrivilegesConfig').request(({ config = [] }) => {
      // The last entry supplies both values, so the table must not be empty.
      const { level, runningWater } = config.at(-1)!;
      pop.init({ level: 3, week: '420000&0', month: '1830000&0', room: '8,9' }, config, level, runningWater);
    }),
} satisfies Samples;
