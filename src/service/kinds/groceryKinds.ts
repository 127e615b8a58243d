/*
 * Defines the grocery counterparts of boards, sections and cards, which hang together in the same
 * way: a card needs its section, a section its grocery board, and a board its space. Only the
 * board is created by the service; sections and cards can come from pushes.
 */
import { z } from 'zod';
import { BoardStatus, GroceryCardStatus } from './enums';
import {
  archivedByStatus,
  creationDate,
  defineKind,
  fixed,
  id,
  keyOf,
  position,
  removedByStatus,
  serviceOwned,
  timed,
  typed,
} from './RecordKind';
import { name, title } from './texts';

export const groceryBoardKind = defineKind(
  'groceryBoard',
  {
    spaceId: serviceOwned(null),
    members: serviceOwned({}),
    boardPermissions: serviceOwned([
      'edit_board',
      'add_member_to_board',
      'remove_member_from_board',
      'archive_board',
    ]),
    creationDate,
    name: typed(timed(name, '')),
    position: timed(position, null),
    status: timed(z.enum(BoardStatus), BoardStatus.ACTIVE),
  },
  {
    isCreatedByService: true,
    removal: archivedByStatus(BoardStatus.ARCHIVED),
    belongsTo: (board) => [keyOf('space', board.spaceId)],
  },
);

/**
 * Has no status and no `removal`, so a section can't be removed by itself and is hidden only along
 * with its board.
 */
export const grocerySectionKind = defineKind(
  'grocerySection',
  {
    groceryBoardId: fixed(id, null),
    groceryCategoryId: fixed(z.number(), 0),
    creationDate,
    // Nobody types this name: it is the category's name in the creator's language.
    name: timed(name, ''),
  },
  {
    belongsTo: (section) => [keyOf('groceryBoard', section.groceryBoardId)],
  },
);

/**
 * `CHECKED` (3) is the highest status but doesn't hide a card; only 1 and 2 do. The service
 * removes with `DELETED`, the last argument.
 */
export const groceryCardKind = defineKind(
  'groceryCard',
  {
    grocerySectionId: timed(id, null),
    creationDate,
    name: typed(timed(title, '')),
    position: timed(position, null),
    status: timed(z.enum(GroceryCardStatus), GroceryCardStatus.ACTIVE),
  },
  {
    removal: removedByStatus(GroceryCardStatus.ARCHIVED, GroceryCardStatus.DELETED),
    belongsTo: (card) => [keyOf('grocerySection', card.grocerySectionId)],
  },
);
