import { useMemo } from 'react';
import type { LabelRecord } from '../../../model/records/LabelRecord';
import { useSyncQueryModelsByValue } from '../store/useSyncQueryModelsByValue';
import { sortLabelsModelViews } from './sortLabelsModelViews';

/** The labels that are not deleted, in the order in which they are shown. */
export function useSyncLabels(): readonly LabelRecord[] {
  const labels = useSyncQueryModelsByValue('label', 'isDeleted', false);
  return useMemo(() => sortLabelsModelViews([...labels]), [labels]);
}
