import { Button } from './button.ts';
import { Label } from './label.ts';
import type { LetterStyle, Run } from './lettering.ts';
import { Node } from './node.ts';
import { pictures } from './pictures.ts';

/** The height of an inline picture as a multiple of the font size. */
const PICTURE_HEIGHT = 1.25;

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', quot: '"', apos: "'", amp: '&' };

/** Escapes player-written text so that it is shown literally inside markup. */
export const escapeRichText = (text: string) =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');

const unescaped = (text: string) =>
  text.replace(/&(lt|gt|quot|apos|amp);/g, (_, name) => ENTITIES[name] as string);

const VALUE = `(?:"[^"<>]*"|'[^'<>]*'|[^\\s"'<>/=]+)`;
const TAG = new RegExp(`<(/?)([a-z]*)((?:=${VALUE})?(?:\\s+[a-z]+=${VALUE})*)\\s*/?>`, 'gi');
const ATTRIBUTE = new RegExp(`([a-z]*)=(${VALUE})`, 'gi');

/** The style that a tag applies to its content. */
interface Mark extends Partial<LetterStyle> {
  /** The name of the handler that a click calls. */
  click?: string | undefined;
}

const colorOf = (text = '') => (/^#[\da-f]{6}$/i.test(text) ? Number.parseInt(text.slice(1), 16) : undefined);

/** Returns a tag's style, or `undefined` for an unknown tag. The value in `<size=30>` has the empty key. */
function markOf(name: string, values: Record<string, string>): Mark | undefined {
  const color = colorOf(values[''] ?? values.color);
  const size = Number(values['']);
  switch (name) {
    case 'color':
      return color === undefined ? undefined : { color };
    case 'size':
      return size > 0 ? { size } : undefined;
    case 'b':
      return { bold: true };
    case 'i':
      return { italic: true };
    case 'u':
      return { underline: true };
    case 'outline':
      return color === undefined ? undefined : { outline: { color, width: Number(values.width ?? 2) } };
    case 'on':
      return values.click ? { click: values.click } : undefined;
  }
  return undefined;
}

interface MarkedRun extends Run {
  style: LetterStyle & Mark;
}

/** Parses markup into runs. Unknown tags and unmatched closing tags are kept as literal text. */
function parse(
  markup: string,
  base: LetterStyle,
  picture: (values: Record<string, string>, size: number) => Run['picture'],
): MarkedRun[] {
  const runs: MarkedRun[] = [];
  const open: { name: string; mark: Mark }[] = [];
  let text = '';
  let end = 0;
  const style = (): LetterStyle & Mark => Object.assign({}, base, ...open.map(({ mark }) => mark));
  const endRun = () => {
    if (text) runs.push({ text: unescaped(text), style: style() });
    text = '';
  };
  for (const match of markup.matchAll(TAG)) {
    const [tag, slash, , attributes = ''] = match;
    const name = (match[2] as string).toLowerCase();
    text += markup.slice(end, match.index);
    end = match.index + tag.length;
    const values: Record<string, string> = {};
    for (const [, key = '', value = ''] of attributes.matchAll(ATTRIBUTE)) {
      values[key.toLowerCase()] = value.replace(/^["']|["']$/g, '');
    }
    const mark = slash ? undefined : markOf(name, values);
    const closes = slash
      ? open.map((each) => name === '' || name === 'c' || name === each.name).lastIndexOf(true)
      : -1;
    if (name === 'br') {
      text += '\n';
    } else if (name === 'img' && values.src) {
      endRun();
      runs.push({ text: '', style: style(), picture: picture(values, style().size) });
    } else if (mark) {
      endRun();
      open.push({ name, mark });
    } else if (closes >= 0) {
      endRun();
      open.splice(closes, 1);
    } else {
      text += tag;
    }
  }
  text += markup.slice(end);
  endRun();
  // An empty text still has the height of one line.
  return runs.length ? runs : [{ text, style: base }];
}

/**
 * A text with markup:
 *
 * ```
 * <color=#FFEB00>…</color>  <size=30>…</size>  <b>…</b>  <i>…</i>  <u>…</u>  <outline=#0A2C66 width=4>…</outline>
 * <br/>  <img src="picture name"/>  <on click="onOpenShop">…</on>
 * ```
 *
 * `</>` and `</c>` close any tag. Player-written text must be passed through `escapeRichText` first. A server may have
 * missed that, so a text reaches nothing but its `handlers` and the registered pictures.
 */
export class RichText extends Label {
  /** What click tags may call, by name. A tag with any other name makes no link. */
  handlers: Readonly<Record<string, () => void>> = {};
  private links: Node[] = [];
  /** The names of the pictures already requested. */
  private requested = new Set<string>();

  override onCloned() {
    this.requested = new Set();
    super.onCloned();
  }

  protected override runs(style: LetterStyle): Run[] {
    return parse(this.string, style, ({ src = '', width, height }, size) => {
      const isRegistered = pictures.isRegistered(src);
      const texture = isRegistered ? pictures.get(src) : undefined;
      if (isRegistered && !texture && !this.requested.has(src)) {
        this.requested.add(src);
        pictures.load(
          src,
          this.whileValid(() => this.redraw()),
          () => this.isValid,
        );
      }
      const high = Number(height) || size * PICTURE_HEIGHT;
      return {
        texture,
        height: high,
        width: Number(width) || (texture ? (high * texture.width) / texture.height : high),
      };
    });
  }

  protected override place() {
    super.place();
    for (const link of this.links) link.destroy();
    this.links = [];
    const { position, scale, shownPieces } = this.drawing;
    for (const { piece, line, x, baseline } of shownPieces) {
      const { click = '' } = piece.run.style as MarkedRun['style'];
      if (!Object.hasOwn(this.handlers, click)) continue;
      const link = new Node('link');
      link.setSize(piece.width * scale.x, (line.above + line.below) * scale.y);
      const middle = baseline + (line.below - line.above) / 2;
      link.setPosition(position.x + (x + piece.width / 2) * scale.x, -position.y - middle * scale.y);
      link.addComponent(Button, { shrinks: false, click: this.handlers[click] });
      this.links.push(this.node.addChild(link));
    }
  }
}
