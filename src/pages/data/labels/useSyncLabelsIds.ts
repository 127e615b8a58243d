import { useMemo } from 'react';
import type { LabelRecord } from '../../../model/records/LabelRecord';
import { sortLabelsModelViews } from './sortLabelsModelViews';
import { useSyncLabelsModelViewsMap } from './useSyncLabelsModelViewsMap';

const NO_LABELS: readonly LabelRecord[] = [];

/** Returns the labels with the given IDs in display order. Deleted labels are omitted. */
export function useSyncLabelsIds(ids: readonly string[]): readonly LabelRecord[] {
  const labels = useSyncLabelsModelViewsMap();
  return useMemo(() => {
    if (ids.length === 0) return NO_LABELS;
    return sortLabelsModelViews(ids.flatMap((id) => labels.get(id) ?? []));
  }, [ids, labels]);
}
