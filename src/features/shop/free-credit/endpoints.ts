import type { Task } from '#src/platform/account/task-config.ts';

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** The newcomer's current task; nothing when none remains. */
    GetNewbieTask: { reply: Task | undefined };
  }
}
