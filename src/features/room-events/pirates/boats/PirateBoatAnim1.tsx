/*
 * Builds the level 1 boat from the shared component and tree.
 */
import { screen } from '#engine';
import { boatTree, PirateBoatAnim } from './boat-show.tsx';

export default screen(PirateBoatAnim, (_, part) => boatTree(1, part));
