import { MyDayObjectType, MyDayVisibility } from '../kinds/enums';
import type { Service } from '../Service';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { adaptToBoard, copyRecord } from './copyCard';

/** Brings a card to another board. It gets a new id there; all that belongs to it goes along. */
export function moveCard(
  { updates, timeLog }: Service,
  changes: RecordChanges,
  card: StoredRecord,
  section: StoredRecord,
): StoredRecord {
  const board = section.scope;
  const moved = copyRecord(changes, card, board, {
    ...adaptToBoard(changes, card, board),
    creationDate: card.data.creationDate,
    sectionId: section.id,
  });
  for (const checklist of changes.childrenOf(card, 'cardChecklist')) {
    changes.move(checklist, board, { cardId: moved.id });
    for (const item of changes.childrenOf(checklist, 'checklistItem')) changes.move(item, board, {});
  }
  for (const attachment of changes.childrenOf(card, 'cardAttachment')) {
    changes.move(attachment, board, { cardId: moved.id });
  }
  moveMyDayEntries(changes, card, moved);
  updates.moveCard(card, moved);
  timeLog.moveCard(card, moved);
  changes.remove(card);
  return moved;
}

/** Puts what took the place of a task or card into My Day, for everybody who had it there and may see it. */
export function moveMyDayEntries(changes: RecordChanges, old: StoredRecord, card: StoredRecord): void {
  for (const entry of changes.childrenOf(old, 'myDayEntry')) {
    changes.remove(entry);
    if (changes.levelOf(entry.scope.slice('user/'.length), card.scope) === null) continue;
    copyRecord(changes, entry, entry.scope, {
      visibilityStatus: MyDayVisibility.DEFAULT,
      referencedObjectId: card.id,
      referencedObjectType: MyDayObjectType.CARD,
    });
  }
}
