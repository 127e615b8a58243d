import { useMemo } from 'react';
import type { LabelRecord } from '../../../model/records/LabelRecord';
import { useSyncQueryModelsByValue } from '../store/useSyncQueryModelsByValue';
import { sortLabelsModelViews } from './sortLabelsModelViews';

/** Returns the labels that are not deleted, in display order. */
export function useSyncLabels(): readonly LabelRecord[] {
  const labels = useSyncQueryModelsByValue('label', 'isDeleted', false);
  return useMemo(() => sortLabelsModelViews([...labels]), [labels]);
}
