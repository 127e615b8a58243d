import { useState } from 'react';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';

/** Returns the same array while the IDs are the same. A new one makes `SortableContext` render every row. */
export function useStableIds(records: readonly { readonly id: string }[]): string[] {
  const ids = records.map(({ id }) => id);
  const [stableIds, setStableIds] = useState(ids);
  if (areArraysShallowEqual(ids, stableIds)) return stableIds;
  setStableIds(ids);
  return ids;
}
