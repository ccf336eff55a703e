/*
 * Checks how a player's tasks are sorted, which badges they raise and which requests a refresh
 * sends. The table `rows` is split into static definitions and two logs, one for task types below
 * 4 and one for the rest, and the local server answers with them while noting each request in
 * `asked`. Most tests go through `refresh`, which prepares an account, loads the definitions and
 * waits until the task lists have arrived or been refused.
 */
import { beforeEach, expect, test } from 'vitest';
import { Node, stage } from '#engine';
import type { EndpointKey } from '#framework';
import { NotifyBadge, notifyClearAllBadge } from '#ui';
import { haveAccount } from '../../../test/account.ts';
import { envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import type { UserStatus } from './account-status.ts';
import type { TaskList, TaskRow } from './task-config.ts';

/**
 * Without a status, a task is defined but has no log entry, unlike status 0, which is logged.
 */
type Row = [taskId: number, taskType: number, status?: number, more?: Partial<TaskRow>];

const DAILY = { dateType: 1 };
const WEEKLY = { dateType: 2 };

/** A player's tasks in the order of their numbers, with their states. */
const rows: Row[] = [
  [11, 1, 3, DAILY],
  [12, 1, undefined, DAILY],
  [13, 1, 0, DAILY],
  [14, 1, 2, DAILY],
  [15, 1, 1, DAILY],
  [16, 1, 2, WEEKLY],
  [21, 2, 3],
  [22, 2, 2],
  [23, 2, 1],
  [24, 2],
  [32, 3, 0, { ...DAILY, taskCompletedCondition: 60 }],
  [31, 3, 3, { ...DAILY, taskCompletedCondition: 20 }],
  [33, 3, 0, { ...WEEKLY, taskCompletedCondition: 10 }],
  [41, 4, 3],
  [51, 5, 1],
  [52, 5, 3],
  [53, 5, 2],
  [54, 5, 0],
  [61, 6, 2],
  [71, 7],
];
/**
 * The status is skipped here, so it can reach a task only through the logs. `more` comes last to
 * replace the default condition of 5.
 */
const tasks = rows.map(([taskId, taskType, , more], index) => ({
  taskId,
  taskType,
  seq: index + 1,
  taskCompletedCondition: 5,
  taskDesc: '',
  ...more,
}));
/**
 * Task 99 is logged but never defined, and the expected lists leave it out.
 */
const logOf = (isListed: (type: number) => boolean) => [
  ...rows.flatMap(([taskId, taskType, taskStatus]) =>
    isListed(taskType) && taskStatus !== undefined ? { taskId, taskType, taskStatus, progress: 1 } : [],
  ),
  { taskId: 99, taskType: 1, taskStatus: 2, progress: 1 },
];

let server: LocalServer;
/** The requests sent since the test began. */
let asked: EndpointKey[];
let game: Awaited<ReturnType<typeof play>>;

beforeEach(async () => {
  notifyClearAllBadge();
  server = new LocalServer();
  asked = [];
  const answer = (key: EndpointKey, data: object) =>
    server.intercept(key, () => {
      asked.push(key);
      return envelope({ code: 200, data });
    });
  answer('GetTaskLog', { taskLogs: logOf((type) => type < 4), dayVitality: 75, finishVitality: 400 });
  answer('GetSproNewTask', { taskLogs: logOf((type) => type >= 4) });
  answer('GetStaticTask', { tasks });
  game = await play({ servers: server });
});

async function refresh(status: Partial<UserStatus>, only?: 'newbie' | 'sprout') {
  const { taskConfig } = haveAccount(status);
  // Supplying the definitions first keeps `GetStaticTask` out of `asked`, which one test compares
  // exactly.
  taskConfig.initConfigData({ tasks });
  let end: string | undefined;
  taskConfig.refreshData(
    () => {
      end = 'done';
    },
    (message) => {
      end = message;
    },
    true,
    only,
  );
  await game.until(() => end);
  return { taskConfig, end };
}

const BADGES = ['daily', 'week', 'newbie', 'active', 'weekActive', 'upstar', 'doyen', 'master', 'king'];

/**
 * Each type gets a node of its own, whose `active` tells whether the badge is raised. The result
 * keeps the order of `BADGES`, on which the expectations rely.
 */
function raisedBadges() {
  return BADGES.filter((type) => {
    const dot = stage.root.addChild(new Node());
    dot.addComponent(NotifyBadge, { notifyTypes: [type] });
    return dot.active;
  });
}

test('tasks are sorted by their status', async () => {
  const { taskConfig } = await refresh({ isShowNewUserRedEnvelope: true });
  const ids = (list: TaskList) => taskConfig.getDataByType(list).map(({ taskId }) => taskId);
  // Status 2 comes first, then 0 or none, then 1, then 3. Equal ones follow `seq`, so 14 precedes
  // 16 and 12 precedes 13.
  expect(ids('daily')).toEqual([14, 16, 12, 13, 15, 11]);
  // Here status 1 leads, followed by none, 2 and 3.
  expect(ids('newbie')).toEqual([23, 24, 22, 21]);
  // Ordered by `taskCompletedCondition`, 10, 20 and 60, whatever the status.
  expect(ids('active')).toEqual([33, 31, 32]);
  expect(ids('doyen')).toEqual([53, 54, 51, 52]);
  expect(ids('sproutAward')).toEqual([]);
  // The argument 1 selects the `dateType`, so the weekly task 16 is left out despite its status 2.
  expect(taskConfig.getCanReceiveDataByType('daily', 1)).toMatchObject([{ taskId: 14, progress: 1 }]);
  expect(taskConfig.getNewbieTaskById(24)?.taskStatus).toBeUndefined();
  expect([taskConfig.dayVitality, taskConfig.weekVitalityTarget]).toEqual([75, 400]);
  // The first step of the ladder is done.
  expect(taskConfig.getSproutUnlockLevel()).toBe(1);
});

// The badge "active" is expected although no task of type 3 has status 2: task 32 needs 60, and
// the day's vitality is 75. Switch 69 is `sproutTask` and 11 is `task`.
test.each<[string, Partial<UserStatus>, badges: string[]]>([
  ['an old player', {}, ['daily', 'week', 'newbie', 'active']],
  [
    'a newcomer',
    { isShowNewUserRedEnvelope: true },
    ['daily', 'week', 'newbie', 'active', 'doyen', 'master'],
  ],
  [
    'a newcomer whose last steps are locked',
    { isShowNewUserRedEnvelope: true, userTaskVersion: '1.1.1' },
    ['daily', 'week', 'newbie', 'active', 'doyen'],
  ],
  [
    'a newcomer without the ladder',
    { isShowNewUserRedEnvelope: true, functonSwitch: { 69: 0 } },
    ['daily', 'week', 'newbie', 'active'],
  ],
  [
    'a newcomer with nothing but the ladder',
    { isShowNewUserRedEnvelope: true, functonSwitch: { 11: 0 } },
    ['doyen', 'master'],
  ],
])('badges for %s', async (_, status, badges) => {
  const { taskConfig } = await refresh(status);
  expect(raisedBadges()).toEqual(badges);
  // Claimable tasks are still listed.
  expect(taskConfig.getIsHaveReceiveByType('daily')).toBe(true);
});

test('only the needed lists are requested, and a refusal changes nothing', async () => {
  const newcomer = { isShowNewUserRedEnvelope: true };
  await refresh({});
  await refresh(newcomer);
  await refresh(newcomer, 'newbie');
  await refresh(newcomer, 'sprout');
  const everything = ['GetTaskLog', 'GetSproNewTask'];
  // An old player causes one request and a newcomer both, while the last two refreshes each name a
  // single list.
  expect(asked).toEqual(['GetTaskLog', ...everything, 'GetTaskLog', 'GetSproNewTask']);
  server.intercept('GetSproNewTask', () => envelope({ code: 6, message: '请稍后再试' }));
  const { taskConfig, end } = await refresh(newcomer);
  // `GetTaskLog` still answers with 75, yet the vitality stays 0, so one refused reply keeps the
  // other from being applied. The message reaches the callback and isn't shown on screen.
  expect([end, taskConfig.dayVitality, game.texts()]).toEqual(['请稍后再试', 0, []]);
});

test("the ladder's final prizes keep the server's order and are never claimable", async () => {
  // Sorting by `seq` or by status would give 83, 82, 81, so the expected order can only be the one
  // in which they are listed. Task 83 has status 2 to prove that even this doesn't make a prize
  // claimable.
  const prizes = [
    { taskId: 81, seq: 3, taskStatus: 3 },
    { taskId: 82, seq: 2, taskStatus: 0 },
    { taskId: 83, seq: 1, taskStatus: 2 },
  ].map((prize) => ({ ...prize, taskType: 8, taskCompletedCondition: 1, taskDesc: '', progress: 1 }));
  server.intercept('GetSproNewTask', () => envelope({ code: 200, data: { taskLogs: prizes } }));
  const { taskConfig } = haveAccount({ isShowNewUserRedEnvelope: true });
  taskConfig.initConfigData({ tasks: [...tasks, ...prizes] });
  taskConfig.refreshData();
  await game.step(1);
  expect(taskConfig.getDataByType('sproutAward').map(({ taskId }) => taskId)).toEqual([81, 82, 83]);
  expect(taskConfig.getIsHaveReceiveByType('sproutAward')).toBe(false);
});

test('missing task definitions are requested once', async () => {
  const { taskConfig } = haveAccount();
  // The step after each call lets the reply arrive, so the second call finds the definitions
  // already there.
  for (let call = 0; call < 2; call++) {
    taskConfig.staticData();
    await game.step(1);
  }
  expect([asked, taskConfig.taskConfig]).toEqual([['GetStaticTask'], tasks]);
});
