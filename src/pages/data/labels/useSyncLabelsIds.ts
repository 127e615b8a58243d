import { useMemo } from 'react';
import type { LabelRecord } from '../../../model/records/LabelRecord';
import { useSyncQueryAll } from '../store/useSyncQueryAll';
import { sortLabelsModelViews } from './sortLabelsModelViews';

const NO_LABELS: readonly LabelRecord[] = [];

/** A task's labels in the order in which all views show them, without those that are deleted. */
export function useSyncLabelsIds(ids: readonly string[]): readonly LabelRecord[] {
  const labels = useSyncQueryAll('label');
  return useMemo(() => {
    if (ids.length === 0) return NO_LABELS;
    return sortLabelsModelViews(
      ids.flatMap((id) => labels.get(id) ?? []).filter(({ isDeleted }) => !isDeleted),
    );
  }, [ids, labels]);
}
