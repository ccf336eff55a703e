import { screen } from '#engine';
import { PassingFish } from '../kit/bay.tsx';

/** Fish that swim about while a scene changes. */
export default screen('AnimTransferDefault', () => (
  <node>
    <PassingFish picture="fish_shayu" width={282} x={-430} y={20} speed={44} />
    <PassingFish picture="fish_haigui" width={178} x={420} y={-40} speed={-26} />
    <PassingFish picture="fish_bianyu" width={136} x={130} y={-60} speed={-34} />
    <PassingFish picture="fish_xiaochouyu" width={92} x={-250} y={-110} speed={60} />
    <PassingFish picture="fish_xiaochouyu" width={73} x={-330} y={-138} speed={60} />
    <PassingFish picture="fish_hudieyu" width={89} x={530} y={130} speed={-38} />
  </node>
));
