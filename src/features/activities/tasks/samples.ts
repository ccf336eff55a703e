import { gx } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

/** Runs once the tasks have been loaded, as they are when the task popup opens a screen. */
const withTasks = (fill: () => void) => gx.account.taskConfig.refreshData(fill);

export default {
  NewTaskPop: (pop) => pop.setFirstPage('DailyView'),
  NewTaskItem: (row) =>
    row.initView(
      {
        taskId: 103,
        taskType: 1,
        seq: 1,
        taskDesc: '捕获100条鱼',
        taskCompletedCondition: 100,
        progress: 64,
        propInfos: [{ propId: 2, propNum: 3000 }],
      },
      true,
    ),
  NewTaskDrawPop: (pop) => withTasks(pop.whileValid(() => pop.init(3260))),
  NewTaskDrawInfoPop: (pop) => withTasks(pop.whileValid(() => pop.init('1'))),
  NewTaskShowPop: (pop) => pop.init(201),
} satisfies Samples;
