import { useAtomValue } from 'jotai';
import { MyDayEntryVisibilityStatus } from '../../../model/enums/MyDayEntryVisibilityStatus';
import type { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import { myDayEntriesByObjectIdAtom } from './myDayEntriesAtom';
import { type MyDayEntrySource, useMyDayEntryActions } from './useMyDayEntryActions';

/**
 * For a control that adds tasks or cards to My Day. `toggle` removes them if all of them are in My Day, and
 * otherwise adds those that are missing.
 */
export function useMyDayToggle(
  ids: readonly string[],
  referencedObjectType: MyDayReferencedObjectType,
  source: MyDayEntrySource,
): { isInMyDay: boolean; toggle: () => void } {
  const entries = useAtomValue(myDayEntriesByObjectIdAtom);
  const { createMyDayEntry, updateMyDayEntries } = useMyDayEntryActions();
  const missing = ids.filter((id) => !entries.has(id));
  const isInMyDay = ids.length > 0 && missing.length === 0;
  const toggle = () => {
    // Each new entry is inserted at the top.
    for (const referencedObjectId of missing.toReversed()) {
      createMyDayEntry({ referencedObjectId, referencedObjectType, source });
    }
    if (!isInMyDay) return;
    updateMyDayEntries(
      ids
        .flatMap((id) => entries.get(id) ?? [])
        .map(({ id }) => ({ id, key: 'visibilityStatus', value: MyDayEntryVisibilityStatus.DISMISSED })),
    );
  };
  return { isInMyDay, toggle };
}
