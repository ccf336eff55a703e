import { Button, type Children } from '#engine';
import { FeatureFrame, type FeatureFrameProps } from '#ui';

const WIDTH = 420;
const HEIGHT = 108;
const RIM_SCALE = 0.45;

interface SlotPlateProps extends Pick<FeatureFrameProps, 'look'> {
  click: () => void;
  children?: Children;
}

/** The root of a panel in the slot at the top of a room. It doesn't shrink when pressed, as the slot scales it. */
export const SlotPlate = ({ look, click, children }: SlotPlateProps) => (
  <Button shrinks={false} width={WIDTH} height={HEIGHT} click={click}>
    <FeatureFrame
      look={look}
      closable={false}
      width={WIDTH / RIM_SCALE}
      height={HEIGHT / RIM_SCALE}
      scale={RIM_SCALE}
    />
    {children}
  </Button>
);
