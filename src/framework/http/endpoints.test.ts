import { expectTypeOf, test } from 'vitest';
import type { BodyOf, ReplyOf } from './endpoints.ts';
import { ActivityLinker, Linker } from './linker.ts';

declare module './endpoints.ts' {
  interface ActivityReplies {
    [-1]: { prize: number };
  }
}

// The compiler checks these: `tsc` fails when a marked line compiles.
test('mistakes in a request or in reading its reply do not compile', () => {
  expectTypeOf<ReplyOf<'GetActivityInfo'>>().toBeUnknown();
  expectTypeOf<ReplyOf<'GetInitConfig'>>().toBeUnknown();
  expectTypeOf<BodyOf<'GetInitConfig'>>().toBeUndefined();
  expectTypeOf(() => {
    // @ts-expect-error The body is missing.
    Linker('GetArenaSingUp');
    // @ts-expect-error The body's field has another type.
    Linker('GetArenaSingUp', { matchId: '1' });
    // @ts-expect-error This endpoint takes no body.
    Linker('HttpHeartBeat', {});
    // @ts-expect-error The reply has no such field.
    Linker('HttpHeartBeat').request((reply) => reply.timeStamp);
    // @ts-expect-error The same for a reply that features extend.
    Linker('GetUserConfig').request((reply) => reply.noSuchField);
    // @ts-expect-error The same for the user status.
    Linker('GetUserStatusNew').request((reply) => reply.noSuchField);
    // @ts-expect-error A request that reads must say what its failure does.
    Linker('GetUserStatusNew').request(() => {});
    // @ts-expect-error No such activity is declared.
    ActivityLinker(-2, { activityId: 1 });
    ActivityLinker(-1, { activityId: 1 }).request(
      (reply) => expectTypeOf(reply).toEqualTypeOf<{ prize: number }>(),
      'ignore',
    );
  }).toBeFunction();
});
