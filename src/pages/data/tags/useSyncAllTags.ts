import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import { useSyncQueryAll } from '../store/useSyncQueryAll';

/** Returns the tags of all boards, by ID. */
export function useSyncAllTags(): ReadonlyMap<string, TeamsTagRecord> {
  return useSyncQueryAll('tag');
}
