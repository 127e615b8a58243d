import { keyOf, type RecordData } from '../kinds/RecordKind';
import { RECORD_KINDS } from '../kinds/recordKinds';
import { HIDDEN } from '../storage/RecordChanges';
import type { PushedRecord } from './mergePush';
import type { SyncReader } from './SyncReader';

/**
 * What a client must hear of a record that it sent, or it sends it again without end. Clients keep their own value
 * where the time beside it is the one they know, so what was refused gets a new one.
 */
export function toResponseItem(
  reader: SyncReader,
  user: string,
  { kind, id, refused, unstored }: PushedRecord,
  since: number,
  time: number,
): RecordData | null {
  const { fields, removal } = RECORD_KINDS[kind];
  const stored = unstored ? null : reader.readRecord(user, keyOf(kind, id));
  if (stored && stored.state !== HIDDEN) {
    if (refused.length === 0) return stored.data;
    const times = refused.filter((name) => fields[name]?.isTimed).map((name) => [`${name}UpdateTime`, time]);
    return { ...stored.data, ...Object.fromEntries(times) };
  }
  // A lost workspace leaves through the user's own record; only a client that had that already needs the record too.
  if (kind === 'space' && reader.hasNewUserRecord(user, since)) return null;
  return {
    id,
    ...(stored?.data ?? unstored),
    ...(removal && { [removal.field]: removal.removed, [`${removal.field}UpdateTime`]: time }),
    lastUpdateDate: time,
  };
}
