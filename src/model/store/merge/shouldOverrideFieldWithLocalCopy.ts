import { isEqual } from 'es-toolkit';

interface FieldVersions {
  localValue: unknown;
  remoteValue: unknown;
  localUpdateTime: number | null | undefined;
  remoteUpdateTime: number | null | undefined;
  localSyncCounter: number | null | undefined;
  syncId: number | null | undefined;
}

/**
 * Whether the local value wins over a different value in a response. That is the case if the field's update
 * time is unchanged, or if the field was edited after request `syncId` was built.
 */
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
