import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import { updateRecord } from './changeRecord';
import type { RecordUpdate } from './RecordEdit';

export function updateCategory(update: RecordUpdate<'category'>): CategoryRecord {
  return updateRecord('category', update);
}
