import { screen } from '#engine';
import { FishRankListPop, RankFrame } from './FishRankListPop.tsx';

const TIP = '击杀哪吒及任意黄金鱼可获得积分，积分=(击杀炮倍数*鱼分值)/100';

/** The boss ranking: the same popup with texts of its own. */
export default screen(
  FishRankListPop,
  (pop, part) => <RankFrame pop={pop} part={part} title="猎杀榜" tip={TIP} />,
  {
    name: 'BossRankPop',
  },
);
