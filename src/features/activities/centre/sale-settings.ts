import { CCGlobal } from '#framework';

/** What a limited sale's `ruleUrl` holds, as JSON. */
export interface SaleSettings {
  /** The newest client version that shows the sale. */
  version?: string;
  /** The rule picture. */
  rule?: string;
  /** The text to copy. Absent where the sale doesn't run in this edition and channel. */
  text?: string;
}

/** Returns empty settings for anything but a JSON object. */
export function readSaleSettings(ruleUrl: string): SaleSettings {
  let record: Record<string, unknown> = {};
  try {
    record = { ...JSON.parse(ruleUrl) };
  } catch {
    if (ruleUrl.trim()) console.warn('The settings of a limited sale are not JSON:', ruleUrl);
  }
  const read = (key: string) => record[key]?.toString();
  return {
    version: read('version'),
    rule: read('rule'),
    text: read(`${CCGlobal.appInfo?.gameId}-${CCGlobal.appChannel}`),
  };
}
