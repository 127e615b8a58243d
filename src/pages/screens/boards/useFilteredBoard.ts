import { atom, useAtomValue } from 'jotai';
import { useMemo } from 'react';
import type { CardFilter } from '../../data/cards/getSectionCards';
import { customFieldSelectors } from '../../data/customFields/customFieldSelectors';
import { createCardWithCustomFieldsFilter } from '../../data/filters/createCardFilter';
import { useBoardFilter } from '../../data/filters/useBoardFilter';
import { useSyncSectionsByBoard } from '../../data/sections/useSyncSectionsByBoard';
import { useNow2 } from '../../kit/hooks/useNow2';

/** Spares boards without a filter on custom fields a re-render on every change of a value. */
const noValuesAtom = atom(null);

/** Returns what the board's filters leave of it. `filter` is undefined while no filter is set. */
export function useFilteredBoard(boardId: string) {
  const { readonlyFilterState: state } = useBoardFilter(boardId);
  const allSections = useSyncSectionsByBoard(boardId);
  // Due dates are filtered by whole days.
  const today = new Date(useNow2()).setHours(0, 0, 0, 0);

  const { list: fields } = useAtomValue(customFieldSelectors.byBoardId(boardId));
  const hasFieldFilter = !!state.payload.customFields?.size;
  const getValues = useAtomValue(hasFieldFilter ? customFieldSelectors.valuesGetter : noValuesAtom);

  const filter = useMemo((): CardFilter | undefined => {
    if (!state.meta.isFilterActive) return undefined;
    const fieldsById = new Map(fields.map((field) => [field.id, field]));
    const predicate = createCardWithCustomFieldsFilter(state, fieldsById, today);
    const context = { boardId };
    return (card) =>
      predicate(card, getValues ? { ...context, customFieldValues: getValues(card.id) } : context);
  }, [state, today, boardId, fields, getValues]);
  const chosen = state.payload.sections;
  const sections = useMemo(
    () => (chosen.size === 0 ? allSections : allSections.filter(({ id }) => chosen.has(id))),
    [allSections, chosen],
  );
  return { filter, sections, allSections };
}
