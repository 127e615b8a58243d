import { difference, isEqual, union } from 'es-toolkit';
import { adaptRecurrence, adaptToBoard } from '../cards/copyCard';
import { CardStatus, MyDayVisibility } from '../kinds/enums';
import type { RecordData } from '../kinds/RecordKind';
import { RECORD_KINDS } from '../kinds/recordKinds';
import { elementStampKey, NO_DEVICE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { mayPush } from './mayPush';

/** The other fields either belong to the old board or are merged by element. */
const CARD_FIELDS = ['name', 'note', 'description', 'isChecked', 'dueDate', 'startDate'];

const MY_DAY_ENTRY_FIELDS = ['date', 'position', 'status'];

export interface LatePush {
  /** The card, task or My Day entry under its old ID, with the push already merged into it. */
  readonly record: StoredRecord;
  /** The record's data before the push. */
  readonly before: RecordData;
  readonly item: RecordData;
  readonly successor: StoredRecord;
  /** False for an old copy from before the record was last archived, restored, completed or dismissed. */
  readonly hasSeenRemoval: boolean;
}

/**
 * Repeats the changes that a push made to a moved card or its My Day entry on the successor. They are not stamped
 * with the pusher's device, whose copy of the successor lacks them and would otherwise be allowed to undo them.
 */
export function forwardToSuccessor(changes: RecordChanges, push: LatePush, cleared: RecordData = {}): void {
  const { record, before, successor } = push;
  const isCard = record.kind === 'card';
  const mayWrite = (field: string, value: unknown) =>
    mayPush(changes, successor.scope, record.kind, field, value);
  for (const field of isCard ? CARD_FIELDS : MY_DAY_ENTRY_FIELDS) {
    const value = record.data[field];
    const isFirstChange = !isEqual(value, before[field]) && isEqual(successor.data[field], before[field]);
    if (isFirstChange && mayWrite(field, value)) changes.set(successor, { [field]: value });
  }
  for (const field of isCard ? ['owners', 'tags'] : []) {
    if (mayWrite(field, record.data[field])) forwardElements(changes, push, field);
  }
  if (isCard) forwardRecurrence(changes, push, cleared);
  // The move itself has overwritten this field of the old record, so only the item shows a change to it.
  const [field, initial] = isCard
    ? ['status', CardStatus.ACTIVE]
    : ['visibilityStatus', MyDayVisibility.DEFAULT];
  const value = findValueBeforeMove(push, field);
  // Unpinning sets the initial value too, and is recognised by the entry's renewed date.
  const isChanged = value !== initial || Number(record.data.date) > Number(before.date);
  if (value !== undefined && isChanged && !successor.stamps[field] && mayWrite(field, value)) {
    changes.set(successor, { [field]: value });
  }
}

function forwardElements(
  changes: RecordChanges,
  { record: card, before, successor }: LatePush,
  field: string,
): void {
  const adapt = (elements: readonly string[]) => {
    const data = { ...card.data, [field]: elements };
    const adapted = adaptToBoard(changes, { ...card, data }, successor.scope)[field] ?? elements;
    // If somebody has added or removed the element on the successor, that change came first.
    return (adapted as string[]).filter(
      (element) => (successor.stamps[elementStampKey(field, element)]?.[1] ?? NO_DEVICE) === NO_DEVICE,
    );
  };
  const [old, pushed] = [before[field] as string[], card.data[field] as string[]];
  if (isEqual(old, pushed)) return;
  const kept = difference(successor.data[field] as string[], adapt(difference(old, pushed)));
  changes.set(successor, { [field]: union(kept, adapt(difference(pushed, old))) });
}

/** `cleared` has the rule that the card had on the old board, where a late rule must not be triggered. */
function forwardRecurrence(
  changes: RecordChanges,
  { record: card, item, successor }: LatePush,
  cleared: RecordData,
): void {
  changes.set(card, { recurrence: null });
  const { recurrence } = item;
  const hasSeenRule = Number(item.recurrenceUpdateTime) === cleared.recurrenceUpdateTime;
  const isEdit = recurrence !== undefined && hasSeenRule && !isEqual(recurrence, cleared.recurrence);
  const section = changes.find('section', successor.data.sectionId);
  if (!isEdit || !section || successor.stamps.recurrence) return;
  if (!mayPush(changes, successor.scope, 'card', 'recurrence', recurrence)) return;
  const adapted = adaptRecurrence(changes, { ...card, data: { ...card.data, recurrence } }, section);
  changes.set(successor, { recurrence: adapted });
}

/** Returns the pushed status if it is valid, and the pusher knew the last one from before the move but not the move. */
export function findValueBeforeMove(
  { record, before, item, hasSeenRemoval }: LatePush,
  field: string,
): unknown {
  const time = `${field}UpdateTime`;
  const isValid = RECORD_KINDS[record.kind].fields[field]?.schema.safeParse(item[field]).success;
  return isValid && hasSeenRemoval && Number(item[time]) < Number(before[time]) ? item[field] : undefined;
}
