import { keyOf, type RecordData } from '../kinds/RecordKind';
import { RECORD_KINDS } from '../kinds/recordKinds';
import { HIDDEN } from '../storage/RecordChanges';
import type { PushedRecord } from './PushedRecord';
import type { SyncReader } from './SyncReader';

/**
 * Builds the response item for a pushed record. The client keeps resending a record until a response contains
 * it. The item has only stored dates, because a client ignores later items that are older than its copy.
 */
export function toResponseItem(
  reader: SyncReader,
  user: string,
  { kind, id, unstored }: PushedRecord,
  since: number,
): RecordData | null {
  const { removal } = RECORD_KINDS[kind];
  const stored = unstored ? null : reader.readRecord(user, keyOf(kind, id));
  if (stored && stored.state !== HIDDEN) return stored.data;
  // Clients drop a workspace when it is no longer listed in their user record. The workspace itself is only
  // returned if this response has no newer user record.
  if (kind === 'space' && reader.hasNewUserRecord(user, since)) return null;
  return {
    id,
    ...(stored?.data ?? unstored),
    ...(removal && { [removal.field]: removal.removedValue }),
    // A custom value can't be removed from a client, only emptied.
    ...(kind === 'customFieldValue' && !stored && { value: null }),
  };
}
