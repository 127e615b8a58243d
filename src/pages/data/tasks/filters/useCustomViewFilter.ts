/*
 * Reads the filters of a custom view from the metadata of its record and writes changes back to
 * the same place. The filters, their setter and the custom fields of the view go to
 * `useCardFilterWithCustomFields`, whose result is returned. A view without a saved filter gets
 * the empty filters.
 */
import { useAtomValue } from 'jotai';
import { useCallback } from 'react';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import { useSyncQueryModelById } from '../../hooks/useSyncQueryModelById';
import { useSyncUpdateCustomViews } from '../../hooks/useSyncUpdateCustomViews';
import { customFieldSelectors } from '../../selectors/customFieldSelectors';
import { useSyncContext } from '../../store/SyncContext';
import { type CardFilters, emptyCardFilters, type SetFilters } from './FilterState';
import { useCardFilterWithCustomFields } from './useCardFilterWithCustomFields';

function readFilters(view: CustomViewRecord | null | undefined): CardFilters {
  return (view?.metadata?.filterPayload as CardFilters | null | undefined) ?? emptyCardFilters;
}

/** The filters of a custom view, which its record keeps. */
export function useCustomViewFilter(id: string) {
  const { read } = useSyncContext();
  const updateViews = useSyncUpdateCustomViews();
  const setFilters = useCallback<SetFilters<CardFilters>>(
    (update) => {
      // Reads the record at the time of the call, so an updater function doesn't start from the
      // filters of an older render.
      const view = read().userCustomView.get(id);
      if (!view?.metadata) return;
      const filterPayload = typeof update === 'function' ? update(readFilters(view)) : update;
      // The update replaces the whole metadata, so its other keys must be copied along.
      updateViews([{ id, key: 'metadata', value: { ...view.metadata, filterPayload } }]);
    },
    [id, read, updateViews],
  );
  const filters = readFilters(useSyncQueryModelById('userCustomView', id));
  const { list: customFields } = useAtomValue(customFieldSelectors.byCustomViewId(id));
  return useCardFilterWithCustomFields({ customFields, filters, setFilters });
}
