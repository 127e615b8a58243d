import { isEqual } from 'es-toolkit';

interface FieldVersions {
  localValue: unknown;
  remoteValue: unknown;
  localUpdateTime: number | null | undefined;
  remoteUpdateTime: number | null | undefined;
  localSyncCounter: number | null | undefined;
  syncId: number | null | undefined;
}

/** Whether a field keeps its local value, because the answer can't know of the local change yet. */
export function shouldOverrideFieldWithLocalCopy({
  localValue,
  remoteValue,
  localUpdateTime,
  remoteUpdateTime,
  localSyncCounter,
  syncId,
}: FieldVersions): boolean {
  if (localValue === remoteValue || isEqual(localValue, remoteValue)) return false;
  if (localUpdateTime && localUpdateTime === remoteUpdateTime) return true;
  if (syncId == null) return false;
  return localSyncCounter != null && localSyncCounter >= syncId;
}
