/*
 * Builds an index of links that load this same page into the frame with another query, which then
 * opens a sheet, a screen or the game there. The search box only hides links and the size menu
 * only resizes the frame, so neither reloads what is on show.
 */
import { rooms } from '#server/tables/rooms.ts';
import { screenFiles } from '../screens.gen.ts';
import { sheets } from './sheets.tsx';

const SHAPES = { '16:9': [1280, 720], '4:3': [1024, 768], '2:1': [1440, 720], phone: [780, 360] };

/** The links that start the real game: text and query. */
const GAMES = [
  ['Play: new player', 'play=new'],
  ['Play: veteran', 'play=veteran'],
  ['Play: veteran, no greetings', 'play=veteran&quiet'],
  ...Object.entries(rooms).map(([id, { name }]) => [`Play: room ${id} ${name}`, `play=veteran&room=${id}`]),
];

/** Lists every sheet and screen, and shows the selected one in a frame of the selected size. */
export function listScreens() {
  const names = [...Object.keys(sheets), ...Object.keys(screenFiles)];
  document.body.innerHTML = `
    <nav>
      <input type="search" placeholder="${names.length} screens" />
      <select>${Object.keys(SHAPES)
        .map((shape) => `<option>${shape}</option>`)
        .join('')}</select>
      ${GAMES.map(([text, query]) => `<a href="?${query}" target="frame">${text}</a>`).join('')}
      ${names.map((name) => `<a href="?show=${name}" target="frame">${name}</a>`).join('')}
    </nav>
    <main><iframe name="frame" src="?show=${names[0]}"></iframe></main>`;
  // The elements exist only once the markup above is set, and the order of the tags must match the
  // tuple.
  const [search, select, frame] = ['input', 'select', 'iframe'].map((tag) => document.querySelector(tag)) as [
    HTMLInputElement,
    HTMLSelectElement,
    HTMLIFrameElement,
  ];
  search.oninput = () => {
    for (const link of document.querySelectorAll('a')) {
      // An empty search matches every link, and the links that start the game are filtered too.
      link.hidden = !link.text.toLowerCase().includes(search.value.toLowerCase());
    }
  };
  const shape = () => {
    const [width, height] = SHAPES[select.value as keyof typeof SHAPES];
    frame.width = String(width);
    frame.height = String(height);
  };
  select.onchange = shape;
  // No change event fires for the preselected option, so this call gives the frame its first size,
  // 1280 by 720.
  shape();
}
