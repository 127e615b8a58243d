import { useAtomValue } from 'jotai';
import { openMyDayEntryCountAtom } from './myDayEntriesAtom';

/** Counts the unchecked entries of My Day. */
export function useSyncMyDayCounter(): number {
  return useAtomValue(openMyDayEntryCountAtom);
}
