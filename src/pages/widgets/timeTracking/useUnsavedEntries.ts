/*
 * Collects the ids of entries with unsaved changes: each row reports its own state through
 * `useReportUnsaved`, and the owner reads `hasUnsaved`.
 */
import { useCallback, useEffect, useState } from 'react';

export type OnUnsavedChange = (entryId: string, isUnsaved: boolean) => void;

/** Tells whether any entry of a timesheet has been changed but not saved. */
export function useUnsavedEntries(): { hasUnsaved: boolean; onUnsavedChange: OnUnsavedChange } {
  const [unsavedIds, setUnsavedIds] = useState<ReadonlySet<string>>(new Set());
  const onUnsavedChange = useCallback<OnUnsavedChange>((entryId, isUnsaved) => {
    setUnsavedIds((last) => {
      // Returning the same set spares a render when nothing has changed.
      if (last.has(entryId) === isUnsaved) return last;
      return new Set(isUnsaved ? [...last, entryId] : [...last].filter((id) => id !== entryId));
    });
  }, []);
  return { hasUnsaved: unsavedIds.size > 0, onUnsavedChange };
}

export function useReportUnsaved(entryId: string, isUnsaved: boolean, report: OnUnsavedChange): void {
  useEffect(() => {
    report(entryId, isUnsaved);
    // Withdraws the report when the row unmounts, or else a deleted entry would count as unsaved
    // forever.
    return () => report(entryId, false);
  }, [entryId, isUnsaved, report]);
}
