import { useAtomValue } from 'jotai';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { myDayEntriesAtom } from './myDayEntriesAtom';
import { useMyDayEntryActions } from './useMyDayEntryActions';

/**
 * Returns the entries of My Day and the functions that change them, and re-renders when any entry changes.
 * For one task or card use `useMyDayToggle`; to only write, use `useMyDayEntryActions`.
 */
export function useSyncMyDayEntries() {
  return {
    myDayEntries: useAtomValue(myDayEntriesAtom),
    syncEntries: useAtomValue(cacheTaxonomy.myDayEntry.all).dictionary,
    ...useMyDayEntryActions(),
  };
}
