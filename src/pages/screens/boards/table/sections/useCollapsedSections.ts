import { useMemo, useSyncExternalStore } from 'react';
import { useUserSessionStorage } from '../../../../data/settings/useUserSessionStorageValue';
import { useStableCallback } from '../../../../kit/hooks/useStableCallback';

const getStorageKey = (sectionId: string) => `tableRowSectionCollapsed-${sectionId}`;

/** Returns which sections are collapsed, and a function that collapses or expands one. */
export function useCollapsedSections(sectionIds: readonly string[]) {
  const { userSessionStorage: storage, onKeyUpdate } = useUserSessionStorage();
  // A string keeps its identity while the same sections are collapsed.
  const list = useSyncExternalStore(onKeyUpdate, () => {
    storage.preload();
    return sectionIds.filter((id) => storage.getBoolean(getStorageKey(id))).join();
  });
  return {
    collapsedIds: useMemo((): ReadonlySet<string> => new Set(list.split(',')), [list]),
    toggleSection: useStableCallback((id: string) => {
      storage.setBoolean(getStorageKey(id), !storage.getBoolean(getStorageKey(id)));
      storage.flush();
    }),
  };
}
