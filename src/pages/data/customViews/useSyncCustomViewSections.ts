/*
 * Lists the sections of each board in a view, narrowed to the chosen ones where the view's type
 * supports such a choice.
 */
import { useAtomValue } from 'jotai';
import { useMemo } from 'react';
import { EMPTY } from '../../../base/EMPTY';
import { CustomViewType } from '../../../model/enums/CustomViewType';
import type { SectionRecord } from '../../../model/records/SectionRecord';
import { sectionSelectors } from '../sections/sectionSelectors';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';
import { getCustomViewMetadata } from './CustomViewMetadata';

/**
 * Typed as unknown so that `includes` accepts a type that is undefined.
 */
const TYPES_WITH_CHOSEN_SECTIONS: readonly unknown[] = [
  CustomViewType.BOARDS_AND_SECTIONS,
  CustomViewType.DUE_DATE,
];

/** Returns the sections that the view covers, by board ID. A board without sections has an empty list. */
export function useSyncCustomViewSections(
  customViewId: string,
): ReadonlyMap<string, readonly SectionRecord[]> {
  const view = useSyncQueryModelById('userCustomView', customViewId);
  // The shared default keeps the memo's dependencies equal between renders; a new array literal
  // would defeat it.
  const { boardsIds = EMPTY, sectionsIds = EMPTY, type } = getCustomViewMetadata(view) ?? {};
  const { allMap: sections } = useAtomValue(sectionSelectors.groupedByBoardId);
  return useMemo(() => {
    const chosen = TYPES_WITH_CHOSEN_SECTIONS.includes(type)
      ? new Set<string>(sectionsIds)
      : new Set<string>();
    // An empty set means no restriction. With sections A, B and C and only B chosen, a due-date
    // view gets [B], while a view by people gets all three.
    const isCovered = ({ id }: SectionRecord) => chosen.size === 0 || chosen.has(id);
    return new Map(boardsIds.map((id) => [id, (sections.get(id) ?? []).filter(isCovered)]));
  }, [boardsIds, sectionsIds, type, sections]);
}
