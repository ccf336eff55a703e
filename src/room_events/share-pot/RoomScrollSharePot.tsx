import { screen } from '#engine';
import { PotFace } from '#src/lobby/rooms/room-pot.tsx';
import { SharePot } from './share-pot.ts';

/** A shared pot on its room's card in the lobby. */
export default screen(SharePot, () => <PotFace picture="coins-4" />);
