/*
 * Applies edits to custom field value records, one at a time or in batches. The batch function
 * passes the single-record function to updateRecords as its update rule, so both ways change a
 * record alike.
 */
import type { CustomFieldValueRecord } from '../../../model/records/CustomFieldValueRecord';
import { updateRecord } from '../updates/changeRecord';
import type { RecordEdit, RecordUpdate } from '../updates/RecordEdit';
import { updateRecords } from '../updates/updateRecords';

interface CustomFieldValuesUpdate {
  customFieldValues: ReadonlyMap<string, CustomFieldValueRecord>;
  updates: Iterable<RecordEdit<'customFieldValue'>>;
  clientSyncCounter: number;
}

export function updateCustomFieldValue(update: RecordUpdate<'customFieldValue'>): CustomFieldValueRecord {
  return updateRecord('customFieldValue', update);
}

export function updateCustomFieldValues({ customFieldValues, ...batch }: CustomFieldValuesUpdate): {
  customFieldValues: Map<string, CustomFieldValueRecord>;
} {
  // Only the update rule is set here: values have no name to check.
  const rules = {
    caller: 'updateCustomFieldValues',
    noun: 'CustomFieldValue',
    update: updateCustomFieldValue,
  };
  return { customFieldValues: updateRecords(rules, { records: customFieldValues, ...batch }) };
}
