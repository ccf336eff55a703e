/*
 * Fills the log with a separator and a typical error with its stack, for a preview.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  DebugLogView: (view) =>
    view.log(
      '==========try catch error==========',
      "TypeError: Cannot read properties of null (reading 'icon')\n    at PropItem.initItem (prop-item.tsx:54:13)",
    ),
} satisfies Samples;
