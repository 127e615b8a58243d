import { keyOf, type RecordData } from '../kinds/RecordKind';
import { RECORD_KINDS } from '../kinds/recordKinds';
import { HIDDEN } from '../storage/RecordChanges';
import type { PushedRecord } from './mergePush';
import type { SyncReader } from './SyncReader';

/**
 * Builds the response item for a pushed record. The client keeps resending a record until a response contains
 * it. It also keeps its own value of a field whose update time is unchanged, so rejected fields get a new
 * update time.
 */
export function toResponseItem(
  reader: SyncReader,
  user: string,
  { kind, id, rejected, unstored }: PushedRecord,
  since: number,
  time: number,
): RecordData | null {
  const { fields, removal } = RECORD_KINDS[kind];
  const stored = unstored ? null : reader.readRecord(user, keyOf(kind, id));
  if (stored && stored.state !== HIDDEN) {
    if (rejected.length === 0) return stored.data;
    const times = rejected.filter((name) => fields[name]?.isTimed).map((name) => [`${name}UpdateTime`, time]);
    return { ...stored.data, ...Object.fromEntries(times) };
  }
  // Clients drop a workspace when it is no longer listed in their user record. The workspace itself is only
  // returned if this response has no newer user record.
  if (kind === 'space' && reader.hasNewUserRecord(user, since)) return null;
  return {
    id,
    ...(stored?.data ?? unstored),
    ...(removal && { [removal.field]: removal.removedValue, [`${removal.field}UpdateTime`]: time }),
    lastUpdateDate: time,
  };
}
