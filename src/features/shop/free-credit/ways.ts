import type { Component } from '#engine';
import { gx, isInRoom, Linker, Popup, ROOM, type ScriptOf, Toast } from '#framework';
import { isOn } from '#platform';

/** From this cannon level on, the newcomers' tasks are over. */
const VETERAN_CANNON = 100;
const LUCKY_SCORE_CANNON = 50;
const SIGN_IN_DAYS = 7;

/** Closes the popup; with true, also the shop below it. */
type Close = (result?: true) => void;

/** A way to earn phone credit for free. */
export interface Way {
  description: string;
  button: string;
  /** The phone credit that it earns, in yuan. */
  value?: string;
  picture: string;
  /**
   * Checks whether the player has finished this way; `done` doesn't run after a failure. A way without `check` never
   * finishes.
   */
  check?(owner: Component, done: (isOver: boolean) => void): void;
  go(close: Close): void;
  /** Handles a tap once the way is finished. */
  review?(owner: Component, close: Close): void;
}

const newbieTasks: Way = {
  description: '完成新手任务领取',
  button: '去做任务',
  value: '8',
  picture: 'icon-tasks',
  check(owner, done) {
    if (gx.account.ownCannonLevel >= VETERAN_CANNON) return done(true);
    Linker('GetNewbieTask')
      .for(owner)
      .request((task) => done(!task), 'ignore');
  },
  go(close) {
    close(true);
    if (isInRoom(ROOM.first)) Toast('您已在当前房间!').show();
    else gx.SceneManager.enterGameRoom(ROOM.first);
  },
  review(owner, close) {
    Linker('GetNewbieTask')
      .for(owner)
      .request((task) => {
        Popup('NewTaskShowPop').show((pop) => pop.init(task?.taskId));
        close(true);
      }, 'ignore');
  },
};

const signIn: Way = {
  description: '连续签到领话费',
  button: '去签到',
  picture: 'icon-signin',
  go(close) {
    if (isOn('sign')) gx.PopupManager.signPop();
    close();
  },
};

const newStarPlan: Way = {
  ...signIn,
  description: '完成新星计划得',
  button: '立即领取',
  value: '5',
  picture: 'menu-new-star',
  check(owner, done) {
    Linker('GetSignInInfo')
      .for(owner)
      .request(
        ({ isNewSevenSign, fishDaySignInfo }) =>
          done(!isNewSevenSign || fishDaySignInfo?.signInfo?.split(',').length === SIGN_IN_DAYS),
        'ignore',
      );
  },
};

const luckyScore: Way = {
  description: '参加幸运积分榜每日最高得',
  button: '前去打鱼',
  value: '30',
  picture: 'pokerTopScore',
  go(close) {
    close(true);
    if (gx.account.ownCannonLevel < LUCKY_SCORE_CANNON) {
      Toast('解锁50级炮可参与').show();
    } else if (isInRoom(ROOM.poker)) {
      const panel =
        gx.ControlManager?.menuLayer?.operationManager?.pokerPop?.getScript<ScriptOf<'PokerCollectPop'>>();
      panel?.openPop((pop: ScriptOf<'PokerPop'>) => pop.jumpToLuckScoreList());
    } else {
      gx.SceneManager.autoOpenLayer = 'PokerLuckScore';
      gx.SceneManager.enterGameRoom(ROOM.poker);
    }
  },
};

const roomRankings: Way = {
  description: '完成每日房间榜单，获得更多话费',
  button: '立即前往',
  picture: 'medal-1',
  go(close) {
    close(true);
    const room = gx.account.roomConfig.getRoomConfigById(ROOM.poker);
    if (room) Popup('RoomIntroducePop').show((pop) => pop.init(room));
  },
};

export const freeCreditWays = () => [
  newbieTasks,
  gx.account.isNewSevenSign ? newStarPlan : signIn,
  luckyScore,
  roomRankings,
];
