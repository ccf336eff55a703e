import { EditBox, type Node } from '#engine';
import type { Game } from './play.ts';

const boxesIn = (node: Node): EditBox[] =>
  node.active ? [node.getComponent(EditBox) ?? [], ...node.children.map(boxesIn)].flat() : [];

/** Types texts into a screen's visible edit boxes, in order. */
export function fillForm(game: Game, screen: string, ...texts: string[]) {
  const boxes = boxesIn(game.find(screen)!);
  for (const [index, text] of texts.entries()) boxes[index]!.type(text);
}
