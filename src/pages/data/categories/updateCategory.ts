/*
 * Applies a single edit to a list by calling updateRecord with the category type.
 */
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import { updateRecord } from '../updates/changeRecord';
import type { RecordUpdate } from '../updates/RecordEdit';

export function updateCategory(update: RecordUpdate<'category'>): CategoryRecord {
  return updateRecord('category', update);
}
