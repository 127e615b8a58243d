/*
 * Provides atoms for reading checklists, either grouped by their parent or for one card with the
 * items attached. The count for a card is derived from the same atom as its checklists, so the two
 * agree.
 */
import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import { EMPTY } from '../../../base/EMPTY';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createGroupedAtom, createIndexAtom } from '../store/groupedAtoms';
import { compareSiblings } from '../updates/compareSiblings';
import { type ChecklistWithItems, getCardChecklists } from './getCardChecklists';

/**
 * Compares records by identity and in order, so new wrapper objects around the same records count
 * as equal, while two swapped checklists don't.
 */
function areEqual(a: readonly ChecklistWithItems[], b: readonly ChecklistWithItems[]): boolean {
  return (
    a.length === b.length &&
    a.every(
      ({ checklist, items }, i) => checklist === b[i]?.checklist && areArraysShallowEqual(items, b[i].items),
    )
  );
}

/**
 * The family returns the same atom for the same card ID, so its readers share one result. Without
 * a store the value is EMPTY.
 */
const withItemsByCardId = atomFamily((cardId: string) =>
  createIndexAtom<readonly ChecklistWithItems[]>(
    ['cardChecklist', 'checklistItem'],
    (store) => (store ? getCardChecklists(store, cardId) : EMPTY),
    areEqual,
  ),
);

/** Checklists and items are sorted by position. */
export const cardChecklistSelectors = {
  checklistsGroupedByCardId: createGroupedAtom(
    cacheTaxonomy.cardChecklist.all,
    (checklist) => checklist.cardId,
    compareSiblings,
  ),
  checklistItemsGroupedByChecklistId: createGroupedAtom(
    cacheTaxonomy.checklistItem.all,
    (item) => item.checklistId,
    compareSiblings,
  ),
  countByCardId: atomFamily((cardId: string) => atom((get) => get(withItemsByCardId(cardId)).length)),
  withItemsByCardId,
};
