import { listScreens } from './list.ts';
import { showAlone } from './show.ts';

const name = new URLSearchParams(location.search).get('show');
if (name) await showAlone(name);
else listScreens();
