import { isEqual } from 'es-toolkit';
import { toCardValues, toFileValues, toItemValues } from '../cards/convertTaskToCard';
import type { RecordData } from '../kinds/RecordKind';
import type { RecordChanges } from '../storage/RecordChanges';
import { findValueBeforeMove, type LatePush } from './forwardToSuccessor';
import { mayPush } from './mayPush';

/**
 * Repeats the changes that a push made to a task on the card that the task has become, or those to its sub-task or
 * attachment on the card's checklist item or attachment. A field that has been changed there since keeps its value.
 */
export function forwardToCard(changes: RecordChanges, push: LatePush): void {
  const { record, before, successor } = push;
  const timezone = String(changes.find('user', changes.user)?.data.timezone ?? 'UTC');
  const convert = (data: RecordData) => {
    if (successor.kind === 'card') {
      const section = changes.get('section', successor.data.sectionId);
      return toCardValues(changes, { ...record, data }, section, timezone);
    }
    return successor.kind === 'cardAttachment' ? toFileValues(data) : toItemValues(data);
  };
  // The conversion has deleted the task, so only the item shows whether it was completed.
  const status = findValueBeforeMove(push, 'status') ?? record.data.status;
  const old = convert(before);
  for (const [field, value] of Object.entries(convert({ ...record.data, status }))) {
    const isEdit = !isEqual(value, old[field]) && !successor.stamps[field];
    if (isEdit && mayPush(changes, successor.scope, successor.kind, field, value))
      changes.set(successor, { [field]: value });
  }
}
