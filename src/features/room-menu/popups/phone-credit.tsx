import { type NodeProps, Sprite } from '#engine';
import { Panel, Sparkles, TurningRays } from '#ui';

/** A golden card with shining phone credit on its left half. */
export const CreditCard = ({ children, ...rest }: NodeProps) => (
  <Panel picture="card-gold" width={580} height={210} {...rest}>
    <TurningRays size={250} seconds={20} x={-150} />
    <Sprite picture="cardHF" width={160} height={160} x={-150} />
    <Sparkles width={520} height={170} />
    {children}
  </Panel>
);
