import { listScreens } from './list.ts';
import { playAs, showAlone } from './show.ts';

const { play, show } = Object.fromEntries(new URLSearchParams(location.search));
if (play) await playAs(play);
else if (show) await showAlone(show);
else listScreens();
