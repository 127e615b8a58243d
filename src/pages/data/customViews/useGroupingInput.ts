import { useAtomValue } from 'jotai';
import { useMemo } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../i18n/useI18n';
import { CustomViewType } from '../../../model/enums/CustomViewType';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { CustomViewRecord } from '../../../model/records/CustomViewRecord';
import { useNow2 } from '../../kit/hooks/useNow2';
import { filterActiveBoards } from '../boards/activeBoards';
import { FILTER_UNASSIGNED_SEARCH_PARAM_NAME } from '../filters/FilterState';
import { sectionSelectors } from '../sections/sectionSelectors';
import { useSyncQueryAll } from '../store/useSyncQueryAll';
import { getMidnight } from '../tasks/localDates';
import { useSyncSpaces } from '../workspaces/useSyncSpaces';
import { getCustomViewMetadata } from './CustomViewMetadata';
import { getCustomViewBoardIds } from './customViews';
import type { GroupingInput } from './grouping/GroupingInput';

/** Returns the boards that the view covers and the user can see, in the order in which they were chosen. */
export function useCustomViewBoards(customView: CustomViewRecord | null) {
  const spaces = useSyncSpaces();
  const allBoards = useSyncQueryAll('board');
  const boardIds = getCustomViewBoardIds(customView);
  return useMemo(() => {
    const boards = filterActiveBoards(spaces, allBoards);
    return boardIds.flatMap((id) => boards.get(id) ?? []);
  }, [spaces, allBoards, boardIds]);
}

/**
 * Returns the view in the version that last changed its columns. Filters and the order of people are stored in
 * the record too, and thousands of cards needn't be grouped again for them.
 */
function useGroupedVersion(customView: CustomViewRecord | null): CustomViewRecord | null {
  const { filterPayload: _, sectionsIds, ...definition } = getCustomViewMetadata(customView) ?? {};
  const hasChosenSections = definition.type === CustomViewType.BOARDS_AND_SECTIONS;
  const key = JSON.stringify([customView?.id, definition, hasChosenSections && sectionsIds]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key stands for what matters of the view.
  return useMemo(() => customView, [key]);
}

/** Collects what the grouping functions need. Returns null if the view doesn't exist. */
export function useGroupingInput(
  latestView: CustomViewRecord | null,
  cards: ReadonlyMap<string, readonly CardRecord[]>,
): GroupingInput | null {
  const { formatMessage, locale, momentParams } = useI18n();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  const customView = useGroupedVersion(latestView);
  const boards = useCustomViewBoards(customView);
  const { allMap: sections } = useAtomValue(sectionSelectors.groupedByBoardId);
  // The columns are whole days, so they need to change only at midnight.
  const now = getMidnight(useNow2(), 0);
  return useMemo(() => {
    if (!customView) return null;
    const members = boards.flatMap((board) => Object.values(board.members ?? {}));
    return {
      customView,
      boards,
      members: new Map(members.map((member) => [member.publicUserId, member])),
      sections,
      cards,
      unassignedParamName: FILTER_UNASSIGNED_SEARCH_PARAM_NAME,
      isoWeekStartDay,
      now,
      formatMessage,
      locale,
      momentParams,
    };
  }, [customView, boards, sections, cards, isoWeekStartDay, now, formatMessage, locale, momentParams]);
}
