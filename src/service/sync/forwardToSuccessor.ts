import { difference, isEqual, union } from 'es-toolkit';
import { adaptToBoard } from '../cards/copyCard';
import { CardStatus } from '../kinds/enums';
import type { RecordData } from '../kinds/RecordKind';
import { elementStampKey, NO_DEVICE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { mayPush } from './mayPush';

/** The other fields either belong to the old board or are merged by element. */
const FORWARDED_FIELDS = [
  'name',
  'note',
  'description',
  'isChecked',
  'dueDate',
  'startDate',
  'userReminders',
];

interface MovedCardPush {
  /** The card on the old board, with the push already merged into it. */
  readonly card: StoredRecord;
  /** The card's data before the push. */
  readonly before: RecordData;
  readonly item: RecordData;
  readonly successor: StoredRecord;
}

/**
 * Repeats the changes that a push made to a moved card on its successor, and returns the values that the
 * successor refused. They are not stamped with the pusher's device, whose copy of the successor lacks them
 * and would otherwise be allowed to undo them.
 */
export function forwardToSuccessor(changes: RecordChanges, push: MovedCardPush): RecordData {
  const { card, before, successor } = push;
  const mayWrite = (field: string, value: unknown) => mayPush(changes, successor.scope, 'card', field, value);
  const refused: RecordData = {};
  for (const field of FORWARDED_FIELDS) {
    const value = card.data[field];
    if (isEqual(value, before[field]) || isEqual(value, successor.data[field])) continue;
    const isUnchanged = isEqual(successor.data[field], before[field]);
    if (isUnchanged && mayWrite(field, value)) changes.set(successor, { [field]: value });
    else refused[field] = value;
  }
  for (const field of ['owners', 'tags']) {
    if (mayWrite(field, card.data[field])) forwardElements(changes, push, field);
  }
  const status = findPushedRemoval(push);
  if (status !== null && !successor.stamps.status && mayWrite('status', status)) {
    changes.set(successor, { status });
  }
  return refused;
}

function forwardElements(
  changes: RecordChanges,
  { card, before, successor }: MovedCardPush,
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

/** Returns the status if the pusher archived or deleted the card before learning that it had moved. */
function findPushedRemoval({ before, item }: MovedCardPush): CardStatus | null {
  const { status } = item;
  const isRemoval = status === CardStatus.ARCHIVED || status === CardStatus.DELETED;
  return isRemoval && Number(item.statusUpdateTime) < Number(before.statusUpdateTime) ? status : null;
}
