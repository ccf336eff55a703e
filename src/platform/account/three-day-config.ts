import { Linker, type OnFailure, usableRows } from '#framework';
import type { ItemCount } from '#ui';
import { requestOnce } from '../ask.ts';

/** What a new player gets on one of the first three days. */
export interface ThreeDayGift {
  award: ItemCount[];
  /** 1 once it has been claimed. */
  status: number;
}

/** The gifts of a new player's first three days. */
export class UserThreeDayConfig {
  /** By day. Loaded on demand. */
  threeDayList?: ThreeDayGift[];

  refreshData(done?: () => void, failed?: OnFailure) {
    const keep = (reply: { threeDaySignConfig: ThreeDayGift[] }) => {
      this.threeDayList = usableRows(reply.threeDaySignConfig);
    };
    const link = Linker('GetThreeDaySignConfig').showMessage(false);
    requestOnce(() => this.threeDayList, link, keep, done, failed);
  }
}
