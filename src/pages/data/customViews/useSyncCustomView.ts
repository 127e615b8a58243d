/*
 * Turns a stored custom view into the columns of its page. The view is read by ID,
 * `useGroupingInput` gathers the boards, sections and cards around it, `groupCards` picks the
 * grouping that fits its type, and `useArrangedGroups` receives the groups together with the
 * filter state. The filter comes in only at that last step, so changing it doesn't group the cards
 * again.
 */
import { useAtomValue } from 'jotai';
import { useMemo } from 'react';
import { EMPTY } from '../../../base/EMPTY';
import { CustomViewType } from '../../../model/enums/CustomViewType';
import type { CustomViewRecord } from '../../../model/records/CustomViewRecord';
import { cardSelectors } from '../cards/cardSelectors';
import type { ReadonlyCardFilterState } from '../filters/FilterState';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';
import type { CustomViewGroup } from './CustomViewGroup';
import { getCustomViewMetadata } from './CustomViewMetadata';
import type { GroupingInput } from './grouping/GroupingInput';
import { groupByBoardsAndSections, groupByDueDate, groupByPeople } from './grouping/groupOpenCards';
import { type ArrangedGroups, useArrangedGroups } from './useArrangedGroups';
import { useGroupingInput } from './useGroupingInput';

export interface CustomViewQuery {
  id: string;
  filterState: ReadonlyCardFilterState;
}

export interface CustomViewResult extends ArrangedGroups {
  readonly customView: CustomViewRecord | null;
}

function groupCards(input: GroupingInput | null): readonly CustomViewGroup[] {
  if (!input) return EMPTY;
  // A view of another type, or one without metadata, falls through to the default and gets no
  // columns.
  switch (getCustomViewMetadata(input.customView)?.type) {
    case CustomViewType.PEOPLE:
      return groupByPeople(input);
    case CustomViewType.DUE_DATE:
      return groupByDueDate(input);
    case CustomViewType.BOARDS_AND_SECTIONS:
      return groupByBoardsAndSections(input);
    default:
      return EMPTY;
  }
}

/** Returns the columns of a view by person, due date or section. The reports have hooks of their own. */
export function useSyncCustomView({ id, filterState }: CustomViewQuery): CustomViewResult {
  const customView = useSyncQueryModelById('userCustomView', id);
  const type = getCustomViewMetadata(customView)?.type;
  const input = useGroupingInput(customView, useAtomValue(cardSelectors.bySection).allMap);
  const groups = useMemo(() => groupCards(input), [input]);
  const { assignees, sections } = filterState.payload;
  // The chosen IDs are the ones that name columns: assignees for people, sections for sections.
  // Due-date columns stand for neither, so they pass undefined even if the filter names people or
  // sections, and have no stored order.
  const arranged = useArrangedGroups({
    customView,
    groups,
    filterState,
    isOrderStored: type === CustomViewType.PEOPLE || type === CustomViewType.BOARDS_AND_SECTIONS,
    chosenIds:
      type === CustomViewType.PEOPLE
        ? assignees
        : type === CustomViewType.BOARDS_AND_SECTIONS
          ? sections
          : undefined,
  });
  return { customView, ...arranged };
}
