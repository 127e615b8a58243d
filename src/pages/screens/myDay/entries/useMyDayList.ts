import { createContext, useMemo, useState } from 'react';
import { MyDayEntryStatus } from '../../../../model/enums/MyDayEntryStatus';
import type { MyDayEntryVisibilityStatus } from '../../../../model/enums/MyDayEntryVisibilityStatus';
import { MyDayEntryRecord } from '../../../../model/records/MyDayEntryRecord';
import { getStatusEdits, getVisibilityEdits } from '../../../data/myDay/myDayEntryEdits';
import { sortMyDayEntries } from '../../../data/myDay/StatusPositioning';
import { useSyncUpdateMyDayEntries } from '../../../data/myDay/useSyncUpdateMyDayEntries';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useHeldOrder } from '../../../kit/lists/useHeldOrder';
import { useRouterSelectTask } from '../../../navigation/routes/navigationHooks';

/** What a row can ask of the list. Rows never write entries themselves. */
export interface MyDayListActions {
  /** With `keepGhost`, a checked row keeps its place and shows its follow-up panel until `onHideActions`. */
  onStatusChange(entryId: string, status: MyDayEntryStatus, keepGhost?: boolean): void;
  onVisibilityStatusChange(entryId: string, visibilityStatus: MyDayEntryVisibilityStatus): void;
  onHideActions(entryId: string): void;
  /** Opens a task or a card. */
  onSelect(id: string, showsActivity?: boolean): void;
  onSelectExternal(entryId: string): void;
}

/** Null for the copy of a row that follows the pointer. */
export const MyDayListContext = createContext<MyDayListActions | null>(null);

const NO_GHOSTS: ReadonlyMap<string, MyDayEntryRecord> = new Map();

/** Returns the entries to show, with ghosts in place of just-checked cards, and the actions of their rows. */
export function useMyDayList(entries: readonly MyDayEntryRecord[], isDragging: boolean) {
  const updateMyDayEntries = useSyncUpdateMyDayEntries();
  const onSelect = useRouterSelectTask();
  const [externalId, onSelectExternal] = useState<string | null>(null);
  const [ghosts, setGhosts] = useState(NO_GHOSTS);
  if (isDragging && ghosts.size > 0) setGhosts(NO_GHOSTS);
  const findEntry = (id: string) => entries.find((entry) => entry.id === id);

  const withGhosts = useMemo(() => {
    if (ghosts.size === 0) return entries;
    // Another device may have unchecked the entry in the meantime.
    return sortMyDayEntries(
      entries.map((entry) => (entry.status === MyDayEntryStatus.CHECKED && ghosts.get(entry.id)) || entry),
    );
  }, [entries, ghosts]);
  const { shown, getHeldPlace, listProps } = useHeldOrder(withGhosts, { isDragging });

  const onHideActions = useStableCallback((id: string) => {
    if (ghosts.has(id)) setGhosts(new Map([...ghosts].filter(([ghostId]) => ghostId !== id)));
  });
  const onStatusChange = useStableCallback((id: string, status: MyDayEntryStatus, keepGhost = false) => {
    const entry = findEntry(id);
    if (!entry) return;
    if (keepGhost && status === MyDayEntryStatus.CHECKED) {
      const ghost = Object.assign(MyDayEntryRecord.create({ ...entry, status }), { isGhost: true });
      setGhosts(new Map(ghosts).set(id, ghost));
    } else onHideActions(id);
    const edits = getStatusEdits(entries, entry, status);
    // Checking has unpinned the entry and put it at the end. A second click, while the user still sees it in its old
    // place, undoes that too.
    const before = getHeldPlace(id)?.before;
    if (before?.status === status) {
      edits.push({ id, key: 'position', value: before.position });
      edits.push({ id, key: 'visibilityStatus', value: before.visibilityStatus });
    }
    updateMyDayEntries(edits);
  });
  const onVisibilityStatusChange = useStableCallback((id: string, value: MyDayEntryVisibilityStatus) => {
    const entry = findEntry(id);
    if (entry) updateMyDayEntries(getVisibilityEdits(entries, entry, value));
  });

  const actions = useMemo(
    (): MyDayListActions => ({
      onStatusChange,
      onVisibilityStatusChange,
      onHideActions,
      onSelect,
      onSelectExternal,
    }),
    [onStatusChange, onVisibilityStatusChange, onHideActions, onSelect],
  );
  return {
    shown,
    listProps,
    actions,
    externalEntry: (externalId !== null && findEntry(externalId)) || null,
    deselectExternal: () => onSelectExternal(null),
  };
}
