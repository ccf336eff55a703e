import { Button } from './button.ts';
import { Component } from './component.ts';
import { Label } from './label.ts';
import type { LetterStyle, Run } from './lettering.ts';
import { Node } from './node.ts';
import { pictures } from './pictures.ts';

/** A picture in a text is this much higher than the letters around it. */
const PICTURE_HEIGHT = 1.25;

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', quot: '"', apos: "'", amp: '&' };

/** Makes a text that a player has written safe to be put into markup: it shows as it was written. */
export const escapeRichText = (text: string) =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');

const unescaped = (text: string) =>
  text.replace(/&(lt|gt|quot|apos|amp);/g, (_, name) => ENTITIES[name] as string);

const VALUE = `(?:"[^"<>]*"|'[^'<>]*'|[^\\s"'<>/=]+)`;
const TAG = new RegExp(`<(/?)([a-z]*)((?:=${VALUE})?(?:\\s+[a-z]+=${VALUE})*)\\s*/?>`, 'gi');
const ATTRIBUTE = new RegExp(`([a-z]*)=(${VALUE})`, 'gi');

/** What a tag changes in the text within it. */
interface Mark extends Partial<LetterStyle> {
  /** The name of the method that a click calls. */
  click?: string | undefined;
}

const colorOf = (text = '') => (/^#[\da-f]{6}$/i.test(text) ? Number.parseInt(text.slice(1), 16) : undefined);

/** What a tag means, or nothing when it is none of ours. Its own value, as in `<size=30>`, has an empty name. */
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

/** Turns markup into runs of text. What is no tag of ours, or closes nothing, stays as it is written. */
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
      ? open.findLastIndex((each) => name === '' || name === 'c' || name === each.name)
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
  // Even an empty text is as high as a line.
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
 * `</>` and `</c>` close any tag. A click calls the method of that name on this node, or on the nearest one above that has
 * it. Put only texts of the game and its servers into it as they are, and those of players through `escapeRichText`.
 */
export class RichText extends Label {
  private links: Node[] = [];
  /** The pictures that have been asked for, by name. */
  private asked = new Set<string>();

  override onCloned() {
    this.asked = new Set();
    super.onCloned();
  }

  protected override runs(style: LetterStyle): Run[] {
    return parse(this.string, style, ({ src = '', width, height }, size) => {
      const texture = pictures.get(src);
      if (!texture && !this.asked.has(src)) {
        this.asked.add(src);
        pictures.load(
          src,
          this.whileValid(() => this.redraw()),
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
    for (const { piece, line, x, foot } of shownPieces) {
      const { click } = piece.run.style as MarkedRun['style'];
      if (!click) continue;
      const link = new Node('link');
      link.setSize(piece.width * scale.x, (line.above + line.below) * scale.y);
      const middle = foot + (line.below - line.above) / 2;
      link.setPosition(position.x + (x + piece.width / 2) * scale.x, -position.y - middle * scale.y);
      link.addComponent(Button, { shrinks: false, click: () => this.callHandler(click) });
      this.links.push(this.node.addChild(link));
    }
  }

  private callHandler(name: string) {
    // Markup may call methods of the game's components, but none of the base class's.
    if (name in Component.prototype) return;
    for (let node: Node | undefined = this.node; node; node = node.parent) {
      for (const component of node.components as unknown as Record<string, unknown>[]) {
        const handler = component[name];
        if (typeof handler === 'function') {
          handler.call(component);
          return;
        }
      }
    }
    console.warn(`No component above a text has the method "${name}".`);
  }
}
