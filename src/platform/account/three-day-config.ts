import { Linker } from '#framework';
import { type OnFailure, requestOnce } from '../ask.ts';
import type { PropCount } from './props-config.ts';

/** What a new player gets on one of the first three days. */
export interface ThreeDayGift {
  award: PropCount[];
  /** 1 once it has been claimed. */
  status: number;
}

/** The gifts of a new player's first three days. */
export class UserThreeDayConfig {
  /** By day. Loaded on demand. */
  threeDayList?: ThreeDayGift[];

  refreshData(done?: () => void, failed?: OnFailure) {
    const keep = (reply: { threeDaySignConfig: ThreeDayGift[] }) => {
      this.threeDayList = reply.threeDaySignConfig;
    };
    requestOnce(this.threeDayList, Linker('GetThreeDaySignConfig').showMessage(false), keep, done, failed);
  }
}
