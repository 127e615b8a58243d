import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import { EMPTY } from '../../../base/EMPTY';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createGroupedAtom, createIndexAtom } from '../store/groupedAtoms';
import { type ChecklistWithItems, getCardChecklists } from './getCardChecklists';

function areEqual(a: readonly ChecklistWithItems[], b: readonly ChecklistWithItems[]): boolean {
  return (
    a.length === b.length &&
    a.every(
      ({ checklist, items }, i) => checklist === b[i]?.checklist && areArraysShallowEqual(items, b[i].items),
    )
  );
}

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
    Positioning2.comparePositionProperty,
  ),
  checklistItemsGroupedByChecklistId: createGroupedAtom(
    cacheTaxonomy.checklistItem.all,
    (item) => item.checklistId,
    Positioning2.comparePositionProperty,
  ),
  countByCardId: atomFamily((cardId: string) => atom((get) => get(withItemsByCardId(cardId)).length)),
  withItemsByCardId,
};
