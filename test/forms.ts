import { EditBox, type Node } from '#engine';
import type { Game } from './play.ts';

const boxesIn = (node: Node): EditBox[] =>
  node.active ? [node.getComponent(EditBox) ?? [], ...node.children.map(boxesIn)].flat() : [];

/** Types texts into the visible boxes of a screen, from the first on. */
export function fillForm(game: Game, screen: string, ...texts: string[]) {
  const boxes = boxesIn(game.find(screen)!);
  for (const [index, text] of texts.entries()) boxes[index]!.type(text);
}
