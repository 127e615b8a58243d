/*
 * Keeps a map from board ID to number of cards, derived from the store's boards, sections and
 * cards.
 */
import { areMapsEqual } from '../store/areMapsEqual';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import { getBoardCardsCount } from './getBoardCardsCount';

/**
 * Each run builds a new map, so an equality function is needed to recognize an unchanged result.
 */
const boardsSizesSubscription = createDerivedSelector<ReadonlyMap<string, number>>(
  ['board', 'section', 'card'],
  ({ board, boardsSectionIds, sectionsCardIds }) =>
    new Map(
      Array.from(board.keys(), (id) => [id, getBoardCardsCount(id, boardsSectionIds, sectionsCardIds)]),
    ),
  areMapsEqual,
);

export function useSyncBoardsSizes(): ReadonlyMap<string, number> {
  return useSyncStoreSubscription(boardsSizesSubscription);
}
