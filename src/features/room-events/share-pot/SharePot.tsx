/*
 * Draws the shared pot's panel in a room; clicks go to the component, which also switches the
 * initially hidden rank icon.
 */
import { Sprite, screen } from '#engine';
import { PotPanel } from '../pot-panel.tsx';
import { SharePot } from './share-pot.ts';

export default screen(SharePot, (pot, part) => (
  <PotPanel look="royal" title="全民瓜分奖池" picture="coins-4" click={() => pot.onClick()}>
    <Sprite
      nodeRef={part.rankNode}
      picture="icon-rank"
      width={36}
      height={36}
      x={168}
      y={26}
      active={false}
    />
  </PotPanel>
));
