import type { GameServer } from '../game-server.ts';
import { activityIdOf } from '../kit/activity.ts';
import { roundOf } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import type { Player } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';

/** Lists the activities that other features register, and routes requests for details to them. */
export default function activityList(server: GameServer): Feature {
  const all = () => server.features.flatMap(({ activities = [] }) => activities);

  const listFor = (player: Player) =>
    all()
      .filter((activity) => activity.isOpen?.(player) ?? true)
      .map((activity) => ({
        activityId: activityIdOf(activity),
        activityType: activity.type,
        activityName: activity.name,
        order: activity.order ?? activity.type,
        showType: activity.hasTab ? 0 : 1,
        showStatus: activity.showStatus ?? 0,
        bannerUrl: activity.bannerUrl ?? '',
        ruleUrl: activity.ruleUrl ?? '',
        canDrawAble: activity.canClaim?.(player) ?? false,
      }));

  return {
    forPlayers: {
      GetActivityList: listFor,

      /** Some pages send only the id, and some only the type. */
      GetActivityInfo(player, body) {
        const activity =
          all().find((each) => activityIdOf(each) === body.activityId) ??
          all().find(({ type }) => type === body.activityType);
        // The client closes an event's popup when it receives exactly this error text.
        if (!activity?.info || activity.isOpen?.(player) === false) throw new Refusal('活动已关闭');
        return activity.info(player, body, roundOf(activity.days, server.world.now()));
      },
    },

    userConfig: (player) => ({ activity: listFor(player) }),
  };
}
