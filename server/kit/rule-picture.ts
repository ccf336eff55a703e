import { CHINESE_FONTS } from '#src/engine/chinese-fonts.ts';

const WIDTH = 760;
const FONT_SIZE = 24;
const LINE_HEIGHT = 36;
const POINT_GAP = 20;
const INDENT = 64;
/** Counted as full-width characters, with room for one punctuation mark that hangs over. */
const LINE_LENGTH = Math.floor((WIDTH - INDENT) / FONT_SIZE) - 1;
const LINE = new RegExp(`.{1,${LINE_LENGTH}}[，。；：、！）”\\d]?`, 'gu');

/** The file server's name of the picture for a feature's `rules` entry. */
export const ruleUrlOf = (name: string) => `rules/${name}.svg`;

const escapeXml = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');

/** Draws numbered rules as an SVG picture, since the client shows an event's rules only as a picture. */
export function drawRules(points: readonly string[]): string {
  let top = 12;
  const shapes = points.flatMap((point, index) => {
    const lines = point.match(LINE) ?? [];
    const baseline = top + FONT_SIZE + 2;
    top += lines.length * LINE_HEIGHT + POINT_GAP;
    return [
      `<circle cx="28" cy="${baseline - 9}" r="18" fill="#1f74d6" stroke="#9fd0f7" stroke-width="2"/>`,
      `<text x="28" y="${baseline}" fill="#ffe04a" text-anchor="middle">${index + 1}</text>`,
      ...lines.map(
        (line, row) => `<text x="${INDENT}" y="${baseline + row * LINE_HEIGHT}">${escapeXml(line)}</text>`,
      ),
    ];
  });
  const style = `font-family='${CHINESE_FONTS}' font-size="${FONT_SIZE}" font-weight="bold" fill="#eaf6ff"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${top}" ${style}>${shapes.join('')}</svg>`;
}
