/*
 * Lays out a pot's picture, title and coin counter on the shared slot plate, with the caller's
 * children on top. The counter gets a name but no amount here.
 */
import { type Children, Digits, having, Label, Sprite } from '#engine';
import { type FeatureFrameProps, FrameWell, Glory, Sparkles, Sway, text } from '#ui';
import { SlotPlate } from './slot-plate.tsx';

/**
 * `look` and `click` are not used here but go on to `SlotPlate` with the rest.
 */
interface PotPanelProps extends Pick<FeatureFrameProps, 'look'> {
  title: string;
  picture: string;
  click: () => void;
  children?: Children;
}

/** A pot in the room's slot. */
export const PotPanel = ({ title, picture, children, ...rest }: PotPanelProps) => (
  <SlotPlate {...rest}>
    <Glory size={150} x={-155} />
    <Sprite picture={picture} width={96} height={96} x={-155} also={having(Sway, { y: 3, seconds: 2.5 })} />
    <Label {...text.count} string={title} size={24} x={46} y={27} />
    <FrameWell width={580} height={92} scale={0.5} x={46} y={-16} />
    <Digits name="coins" font="gold" size={40} x={46} y={-16} fit={270} />
    <Sparkles width={380} height={80} count={3} />
    {children}
  </SlotPlate>
);
