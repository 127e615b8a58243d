import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import { useSyncQueryAll } from '../store/useSyncQueryAll';

/** The tags of all boards, by id. */
export function useSyncAllTags(): ReadonlyMap<string, TeamsTagRecord> {
  return useSyncQueryAll('tag');
}
