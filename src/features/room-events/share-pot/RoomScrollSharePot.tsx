import { screen } from '#engine';
import { PotFace } from '#src/room/pots/room-pot.tsx';
import { SharePot } from './share-pot.ts';

/** A shared pot on its room's card in the lobby. */
export default screen(SharePot, () => <PotFace picture="coins-4" />);
