export {};

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** The newcomer's current task; nothing when none remains. */
    GetNewbieTask: { reply: { taskId: number } | undefined };
  }
}
