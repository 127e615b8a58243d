import { deriveId } from '../../base/deriveId';
import type { RecordData } from '../kinds/RecordKind';
import { readDropdownOptions } from '../kinds/readDropdownOptions';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';

/**
 * Copies the values of a card's custom fields. Fields belong to one board, so another board keeps only the values of
 * fields that have the same name and type there.
 */
export function copyCustomValues(
  changes: RecordChanges,
  card: StoredRecord,
  copy: StoredRecord,
  isCopied: (field: StoredRecord) => boolean = () => true,
): void {
  for (const { data } of changes.childrenOf(card, 'customFieldValue')) {
    const field = changes.find('customField', data.customFieldId);
    const target = field && isCopied(field) && findSameField(changes, field, copy.scope);
    const value = target && adaptValue(data.value, field, target);
    if (!value) continue;
    // The same ID that a client would use, so that a later edit changes this record.
    const id = deriveId('customFieldValue', copy.id, target.id);
    // Two fields of the card's board can have the same name.
    if (changes.find('customFieldValue', id)) continue;
    changes.create('customFieldValue', id, copy.scope, { cardId: copy.id, customFieldId: target.id, value });
  }
}

/** Returns the board's field with the same name and type. On the field's own board, that is the field itself. */
export function findSameField(
  changes: RecordChanges,
  field: StoredRecord,
  board: string,
): StoredRecord | undefined {
  if (field.scope === board) return field;
  const { name, type } = field.data;
  return changes.inScope(board, 'customField').find(({ data }) => data.name === name && data.type === type);
}

/** Returns null if the other field has no option with the name of the chosen one. */
function adaptValue(value: unknown, field: StoredRecord, target: StoredRecord): unknown {
  const chosen = (value as RecordData | null)?.dropdownOption;
  if (field === target || chosen === undefined) return value;
  const name = readDropdownOptions(field).find(({ id }) => id === chosen)?.name;
  const option = readDropdownOptions(target).find((other) => other.name === name);
  return option ? { dropdownOption: option.id } : null;
}
