import { useCallback } from 'react';
import type { LabelRecord } from '../../../model/records/LabelRecord';
import { useSyncContext } from '../store/SyncContext';
import { updateLabel } from './labelUpdates';

/**
 * The returned function returns the renamed label. It returns undefined if the label doesn't exist, the name
 * is unchanged, or another label of the same colour already has the name.
 */
export function useSyncUpdateLabelName(): (labelId: string, name: string) => LabelRecord | undefined {
  const { read, update } = useSyncContext();
  return useCallback(
    (labelId, rawName) => {
      const { label: labels, clientSyncCounter } = read();
      const label = labels.get(labelId);
      const name = rawName.trim().normalize('NFC');
      if (!label || label.isDeleted || label.name === name) return undefined;
      const isTaken = [...labels.values()].some(
        (other) => other !== label && !other.isDeleted && other.name === name && other.color === label.color,
      );
      if (isTaken) return undefined;
      const renamed = updateLabel(label, clientSyncCounter, [['name', name]]);
      update({ label: [renamed] });
      return renamed;
    },
    [read, update],
  );
}
