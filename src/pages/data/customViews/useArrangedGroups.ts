import { useEffect, useMemo, useRef } from 'react';
import type { CustomViewRecord } from '../../../model/records/CustomViewRecord';
import type { ReadonlyCardFilterState } from '../filters/FilterState';
import { useSyncContext } from '../store/SyncContext';
import { countCardsByMember, orderGroups, reuseUnchangedGroups } from './arrangeGroups';
import type { CustomViewGroup } from './CustomViewGroup';
import { getCustomViewMetadata } from './CustomViewMetadata';
import { useEntryFilter } from './useEntryFilter';
import { useSyncUpdateCustomViews } from './useSyncUpdateCustomViews';

export interface ArrangedGroups {
  /** The columns to show, in display order. */
  readonly groupedCards: readonly CustomViewGroup[];
  /** How many cards each member has in the view, whatever the filter. Keyed by public user ID. */
  readonly mappedUserIdByCardCount: ReadonlyMap<string, number>;
}

interface Options {
  customView: CustomViewRecord | null;
  groups: readonly CustomViewGroup[];
  filterState: ReadonlyCardFilterState;
  /** Whether the view's record remembers the order of its columns. */
  isOrderStored: boolean;
  /** If not empty, only the columns with these IDs are shown. */
  chosenIds: ReadonlySet<string> | undefined;
}

/** Orders the columns as the user has arranged them, and applies the view's filters to their cards. */
export function useArrangedGroups({
  customView,
  groups,
  filterState,
  isOrderStored,
  chosenIds,
}: Options): ArrangedGroups {
  const storedOrder = getCustomViewMetadata(customView)?.sectionsIds;
  const arranged = useMemo(
    () => (isOrderStored ? orderGroups(groups, storedOrder ?? []) : { groups, order: [], hasNewIds: false }),
    [groups, storedOrder, isOrderStored],
  );
  useStoreOrder(customView?.id, arranged);

  const filter = useEntryFilter(customView?.id ?? null, filterState);
  const last = useRef<readonly CustomViewGroup[]>([]);
  const groupedCards = useMemo(() => {
    const shown = filter
      ? arranged.groups
          .filter(({ id }) => !chosenIds?.size || chosenIds.has(id))
          .map((group) => ({ ...group, cards: group.cards.filter(filter) }))
      : arranged.groups;
    return reuseUnchangedGroups(shown, last.current);
  }, [arranged, filter, chosenIds]);
  useEffect(() => {
    last.current = groupedCards;
  }, [groupedCards]);

  return {
    groupedCards,
    mappedUserIdByCardCount: useMemo(() => countCardsByMember(arranged.groups), [arranged]),
  };
}

/** Remembers where a new member's column first appeared, so that it stays there. */
function useStoreOrder(
  viewId: string | undefined,
  { order, hasNewIds }: ReturnType<typeof orderGroups>,
): void {
  const { read } = useSyncContext();
  const { updateCustomViews } = useSyncUpdateCustomViews();
  useEffect(() => {
    if (!hasNewIds || viewId === undefined) return;
    const metadata = read().userCustomView.get(viewId)?.metadata;
    if (metadata)
      updateCustomViews([{ id: viewId, key: 'metadata', value: { ...metadata, sectionsIds: order } }]);
  }, [viewId, order, hasNewIds, read, updateCustomViews]);
}
