/*
 * Keeps card filters in the metadata of a custom view's record, so they are read from and written
 * to the store instead of the URL. The parsing is shared with the board filter.
 */
import { useAtomValue } from 'jotai';
import { useCallback } from 'react';
import type { CustomViewRecord } from '../../../model/records/CustomViewRecord';
import { customFieldSelectors } from '../customFields/customFieldSelectors';
import { useSyncUpdateCustomViews } from '../customViews/useSyncUpdateCustomViews';
import { useSyncContext } from '../store/SyncContext';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';
import { type CardFilters, emptyCardFilters, type SetFilters } from './FilterState';
import { useCardFilterWithCustomFields } from './useCardFilterWithCustomFields';
import { useExistingFilters } from './useExistingFilters';

/**
 * Falls back to the shared constant, not a new object, because `useExistingFilters` rebuilds its
 * selector whenever the filters change identity.
 */
function readFilters(view: CustomViewRecord | null | undefined): CardFilters {
  return (view?.metadata?.filterPayload as CardFilters | null | undefined) ?? emptyCardFilters;
}

/** Returns a custom view's filters, which are stored in the view's record. */
export function useCustomViewFilter(id: string) {
  const { read } = useSyncContext();
  const { updateCustomViews } = useSyncUpdateCustomViews();
  const setFilters = useCallback<SetFilters<CardFilters>>(
    (update) => {
      // Reads the record when called, so an updater starts from the stored filters, including
      // entries that `useExistingFilters` hides.
      const view = read().userCustomView.get(id);
      if (!view?.metadata) return;
      const filterPayload = typeof update === 'function' ? update(readFilters(view)) : update;
      // The update replaces `metadata` as a whole, so its other properties have to be copied
      // along.
      updateCustomViews([{ id, key: 'metadata', value: { ...view.metadata, filterPayload } }]);
    },
    [id, read, updateCustomViews],
  );
  const filters = useExistingFilters(readFilters(useSyncQueryModelById('userCustomView', id)));
  const { list: customFields } = useAtomValue(customFieldSelectors.byCustomViewId(id));
  return useCardFilterWithCustomFields({ customFields, filters, setFilters });
}
