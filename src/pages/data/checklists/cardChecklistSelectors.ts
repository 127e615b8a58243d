import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createChildrenFamily, createGroupedAtom } from '../store/groupedAtoms';

const checklistsGroupedByCardId = createGroupedAtom(
  cacheTaxonomy.cardChecklist.all,
  (checklist) => checklist.cardId,
  Positioning2.comparePositionProperty,
);
const checklistItemsGroupedByChecklistId = createGroupedAtom(
  cacheTaxonomy.checklistItem.all,
  (item) => item.checklistId,
  Positioning2.comparePositionProperty,
);
const checklistsByCardId = createChildrenFamily(checklistsGroupedByCardId);
const itemsByChecklistId = createChildrenFamily(checklistItemsGroupedByChecklistId);

/** Checklists and items are sorted by position. */
export const cardChecklistSelectors = {
  checklistsGroupedByCardId,
  checklistItemsGroupedByChecklistId,
  countByCardId: atomFamily((cardId: string) => atom((get) => get(checklistsByCardId(cardId)).length)),
  withItemsByCardId: atomFamily((cardId: string) =>
    atom((get) =>
      get(checklistsByCardId(cardId)).map((checklist) => ({
        checklist,
        items: get(itemsByChecklistId(checklist.id)),
      })),
    ),
  ),
};
