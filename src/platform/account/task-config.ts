import type { TaskConfig } from './configuration.ts';

export interface TaskRow {
  taskId: number;
  /** 1 to 8. */
  taskType: number;
  /** 1 for a daily one, 2 for a weekly one. */
  dateType?: number;
  seq: number;
  taskCompletedCondition: number;
  taskDesc: string;
  propInfos?: { propId: number; propNum: number }[];
  triggerAction?: string;
}

export class UserTaskConfig {
  initConfigData(_config: TaskConfig) {}

  onUserLogout() {}
}
