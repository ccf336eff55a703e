/*
 * Builds an 838 by 436 SVG as one string: a sea background, an open shell with pearls, a title and
 * a column of text rows with pearl bullets.
 */
import { CHINESE_FONTS } from '#src/engine/chinese-fonts.ts';

/** A cluster of pearls: x, y and radius. */
const PEARLS = [
  [700, 250, 92],
  [600, 340, 44],
  [785, 360, 34],
  [672, 385, 24],
  [770, 100, 18],
  [590, 130, 11],
];

/** Draws a banner of the North Sea page as an SVG picture, since the client shows these only as pictures. */
export function drawBanner(title: string, lines: readonly string[], color: string): string {
  // Joined into the picture after the shell's paths, so the pearls lie on top of it. Their fill
  // needs the gradient with the id `pearl`, which the template below defines.
  const pearls = PEARLS.map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="url(#pearl)"/>`);
  const rows = lines.map((line, index) => {
    // Baselines are 58 apart: the first row is at 180, the third at 180 + 2 * 58 = 296. The fifth,
    // at 412, is the last that fits inside the frame, which ends at 433.
    const y = 180 + index * 58;
    return `<circle cx="58" cy="${y - 9}" r="10" fill="url(#pearl)"/><text x="82" y="${y}">${line}</text>`;
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" width="838" height="436" font-family='${CHINESE_FONTS}' font-weight="bold">
  <radialGradient id="sea" cx="0.82" cy="0.55" r="0.9"><stop offset="0" stop-color="${color}"/><stop offset="1" stop-color="#0a1c4a"/></radialGradient>
  <radialGradient id="pearl" cx="0.35" cy="0.3" r="0.8"><stop offset="0" stop-color="#fff"/><stop offset="0.5" stop-color="#f3e4ff"/><stop offset="1" stop-color="#8fa8e8"/></radialGradient>
  <rect x="3" y="3" width="832" height="430" rx="26" fill="url(#sea)" stroke="#ffd84a" stroke-width="5"/>
  <path d="M700 350 575 240q-10-70 48-85 20-55 77-38 57-17 77 38 58 15 48 85z" fill="#ff9ec8" stroke="#b03a78" stroke-width="5"/>
  <path d="M700 350 623 155M700 350V117M700 350l77-195" stroke="#d9609c" stroke-width="4"/>
  <path d="M585 305q115 50 230 0-15 70-115 70t-115-70z" fill="#ffb8d8" stroke="#b03a78" stroke-width="5"/>
  ${pearls.join('')}
  <text x="46" y="104" font-size="60" fill="#ffe04a" stroke="#4a1c00" stroke-width="10" stroke-linejoin="round" paint-order="stroke">${title}</text>
  <g font-size="26" fill="#fff">${rows.join('')}</g>
</svg>`;
}
