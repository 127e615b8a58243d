/*
 * Defines how grocery boards, sections and cards are synced. Boards and cards leave the store by
 * status, whereas sections have no removal rule and so are never reported as removable.
 */
import { BoardStatus } from '../../enums/BoardStatus';
import { GroceryCardStatus } from '../../enums/GroceryCardStatus';
import { createField, createSyncLogic } from './createSyncLogic';

export const GroceryBoardSyncLogic = createSyncLogic({
  name: 'groceryBoard',
  fields: [createField('position'), createField('name')],
  isRemoved: (board) => board.status === BoardStatus.ARCHIVED,
});

export const GrocerySectionSyncLogic = createSyncLogic({
  name: 'grocerySection',
  fields: [createField('name')],
});

export const GroceryCardSyncLogic = createSyncLogic({
  name: 'groceryCard',
  fields: [
    createField('position'),
    createField('name'),
    createField('status'),
    createField('grocerySectionId'),
  ],
  clientFields: ['pendingInitialSync'],
  isRemoved: ({ status }) => status === GroceryCardStatus.Archived || status === GroceryCardStatus.Deleted,
  // Clears the flag on every received card, even if the item says true.
  incoming: () => ({ pendingInitialSync: null }),
});
