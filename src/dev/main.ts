/*
 * Chooses by query what the page runs: play precedes show, show precedes tour, and the list comes
 * last.
 */
import { listScreens } from './list.ts';
import { playAs, showAlone } from './show.ts';
import { startTour } from './tour.ts';

const { play, show, tour } = Object.fromEntries(new URLSearchParams(location.search));
if (play) await playAs(play);
else if (show) await showAlone(show);
else if (tour !== undefined) await startTour();
else listScreens();
