/*
 * Shows the two account rights popups with one fixed record.
 */
import { Linker } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

const record = {
  level: 3,
  flow: 26_400_000,
  week: '420000&0',
  beforeWeek: '1500000&0',
  month: '1830000&0',
  room: '8,9',
};

export default {
  AccountRightsPop(pop) {
    // Replaces the popup's own loading, so that the record appears at once.
    pop.loadRecord = () => pop.showRecord(record);
  },
  AccountRightsRulePop: (pop) =>
    Linker('GetAccountPrivilegesConfig').request(({ config }) => {
      // The last row supplies both values, so the config must not be empty.
      const { level, runningWater } = config.at(-1)!;
      pop.init(record, config, level, runningWater);
    }, 'ignore'),
} satisfies Samples;
