/*
 * Maps prefab names to functions that fill a banner or effect with made-up data and play it
 * without a running room. No callback is passed, so nothing waits for an end or an impact.
 */
import { stage } from '#engine';
import type { Samples } from '#src/dev/samples.ts';

export default {
  AnimCallingNeZha: (balls) => balls.play(),
  AnimFightStart: (banner) => banner.play(),
  AnimShoalComing(banner) {
    // The right edge is where an unmirrored banner starts; one from the left would need mirror()
    // first.
    banner.node.x = stage.screenBoundingBox.width / 2;
    banner.play();
  },
  AnimVipEnter: (banner) =>
    banner
      .init({
        id: 1,
        place: 1,
        level: 10,
        coins: 0,
        jewels: 0,
        name: '横扫七大洋的传奇捕鱼大王',
        photo: '3',
        vipLevel: 10,
        vipSkin: 0,
      })
      .play(),
  AnimWarheadLaunch: (warhead) => {
    warhead.setWarhead(29);
    warhead.playAnim({ x: 200, y: -80 });
  },
  AnimWarning: (warning) => warning.play(),
  BossComing: (banner) =>
    banner.init({ title: '麒麟巨兽来袭', fish: 'fish_qilinjushou', value: 300, light: 0xff5a3c }).play(),
  BossTimer: (timer) => timer.playTime(4),
  SeaGodAnim: (banner) =>
    banner.init({ userId: 1, place: 1, userName: '横扫七大洋的传奇捕鱼大王', title: 1 }).play(),
} satisfies Samples;
