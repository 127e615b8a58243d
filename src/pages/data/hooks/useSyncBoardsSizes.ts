/*
 * Counts cards per board from the store's id indexes rather than from the card records.
 */
import { getBoardCardsCount } from '../boards/getBoardCardsCount';
import { areMapsEqual } from './areMapsEqual';
import { createDerivedSelector } from './createDerivedSelector';
import { useSyncStoreSubscription } from './useSyncStoreSubscription';

/**
 * Each calculation builds a new Map, so areMapsEqual is needed to tell a real change in the counts
 * from a mere new object.
 */
const boardsSizesSubscription = createDerivedSelector<ReadonlyMap<string, number>>(
  ['board', 'section', 'card'],
  ({ board, boardsSectionIds, sectionsCardIds }) =>
    new Map(
      Array.from(board.keys(), (id) => [id, getBoardCardsCount(id, boardsSectionIds, sectionsCardIds)]),
    ),
  areMapsEqual,
);

/** How many cards each board has. */
export function useSyncBoardsSizes(): ReadonlyMap<string, number> {
  return useSyncStoreSubscription(boardsSizesSubscription);
}
