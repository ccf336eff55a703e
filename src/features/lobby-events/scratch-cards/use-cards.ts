import { Linker } from '#framework';
import { type CardKind, TypeMap } from './card-types.ts';

/** A view that shows how many cards the player has. */
export interface CardCounts {
  setCount(kind: CardKind, count: number): void;
}

export const useCardsRequest = (kind: CardKind, count: number) =>
  Linker('GetGuaGuaKaAwardUrl').append(`${count}&scratchType=${TypeMap[kind]}`);
