/*
 * Gathers the kinds into one table, so that code holding only a kind's name can find its rules.
 * The type `Record<KindName, RecordKind>` makes the compiler demand an entry for each name in
 * `KIND_NAMES`. It doesn't check that an entry's own `name` equals its key, so take care when
 * adding one.
 */
import {
  boardKind,
  cardAttachmentKind,
  cardChecklistKind,
  cardKind,
  checklistItemKind,
  customFieldKind,
  customFieldValueKind,
  sectionKind,
  spaceKind,
  tagKind,
  userCustomViewKind,
} from './boardKinds';
import { groceryBoardKind, groceryCardKind, grocerySectionKind } from './groceryKinds';
import type { KindName, RecordKind } from './RecordKind';
import { attachmentKind, categoryKind, labelKind, myDayEntryKind, taskKind } from './taskKinds';
import { userKind } from './userKind';

export const RECORD_KINDS: Readonly<Record<KindName, RecordKind>> = {
  user: userKind,
  category: categoryKind,
  label: labelKind,
  task: taskKind,
  attachment: attachmentKind,
  space: spaceKind,
  board: boardKind,
  section: sectionKind,
  tag: tagKind,
  customField: customFieldKind,
  card: cardKind,
  customFieldValue: customFieldValueKind,
  cardChecklist: cardChecklistKind,
  checklistItem: checklistItemKind,
  cardAttachment: cardAttachmentKind,
  groceryBoard: groceryBoardKind,
  grocerySection: grocerySectionKind,
  groceryCard: groceryCardKind,
  userCustomView: userCustomViewKind,
  myDayEntry: myDayEntryKind,
};
