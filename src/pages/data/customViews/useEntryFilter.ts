import { atom, useAtomValue } from 'jotai';
import { useMemo } from 'react';
import { useNow2 } from '../../kit/hooks/useNow2';
import { customFieldSelectors } from '../customFields/customFieldSelectors';
import { createCardWithCustomFieldsFilter } from '../filters/createCardFilter';
import type { ReadonlyCardFilterState } from '../filters/FilterState';
import { getMidnight } from '../tasks/localDates';
import type { CustomViewCardEntry } from './CustomViewGroup';

/** Spares views without a filter on custom fields a re-render on every change of a value. */
const noValuesAtom = atom(null);

/** Returns a predicate for the cards of a custom view, or undefined while no filter is set. */
export function useEntryFilter(viewId: string | null, state: ReadonlyCardFilterState) {
  const { dictionary: customFields } = useAtomValue(customFieldSelectors.byCustomViewId(viewId));
  const hasFieldFilter = !!state.payload.customFields?.size;
  const getValues = useAtomValue(hasFieldFilter ? customFieldSelectors.valuesGetter : noValuesAtom);
  const today = getMidnight(useNow2(), 0);
  return useMemo(() => {
    if (!state.meta.isFilterActive) return undefined;
    const predicate = createCardWithCustomFieldsFilter(state, customFields, today);
    return ({ card, board }: CustomViewCardEntry) =>
      predicate(card, {
        boardId: board.id,
        ...(getValues && { customFieldValues: getValues(card.id) }),
      });
  }, [state, customFields, getValues, today]);
}
