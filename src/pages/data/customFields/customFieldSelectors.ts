import { keyBy, memoize } from 'es-toolkit';
import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import type { CustomFieldValueRecord } from '../../../model/records/CustomFieldValueRecord';
import { boardSelectors } from '../boards/boardSelectors';
import { getCustomViewBoardIds } from '../customViews/customViews';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createChildrenFamily, createGroupedAtom, createListAtom, toDictionary } from '../store/groupedAtoms';

type Values = ReadonlyMap<string, CustomFieldValueRecord>;

const fieldsByBoardId = createChildrenFamily(
  createGroupedAtom(
    cacheTaxonomy.customField.all,
    (field) => field.boardId,
    (a, b) => a.creationDate - b.creationDate,
  ),
);

const byBoardId = atomFamily((boardId: string | null) =>
  atom((get) => {
    const list = get(fieldsByBoardId(boardId));
    return { list, dictionary: keyBy(list, ({ id }) => id) };
  }),
);

const valuesGroupedByCardId = createGroupedAtom(cacheTaxonomy.customFieldValue.all, (value) => value.cardId);
const valueListByCardId = createChildrenFamily(valuesGroupedByCardId);

function keyByFieldId(values: readonly CustomFieldValueRecord[] = []): Values {
  return new Map(values.map((value) => [value.customFieldId, value]));
}

const valuesByCardId = atomFamily((cardId: string) =>
  atom((get) => keyByFieldId(get(valueListByCardId(cardId)))),
);

/** Nested, as a family with keys of two parts would compare each of them on every call. */
const valueFamilyByCardId = memoize((cardId: string) =>
  atomFamily((fieldId: string) => atom((get) => get(valuesByCardId(cardId)).get(fieldId) ?? null)),
);

export const customFieldSelectors = {
  /** Sorted by creation date, oldest first. */
  byBoardId,
  byCardId: atomFamily((cardId: string) =>
    atom((get) => get(byBoardId(get(boardSelectors.idByCardId(cardId))))),
  ),
  /** The fields of all boards that the custom view covers. */
  byCustomViewId: atomFamily((viewId: string | null) => {
    const list = createListAtom((get) => {
      const boardIds = getCustomViewBoardIds(get(cacheTaxonomy.userCustomView.byId(viewId)));
      return get(cacheTaxonomy.customField.all).list.filter(({ boardId }) => boardIds.includes(boardId));
    });
    return atom((get) => ({ list: get(list), dictionary: toDictionary(get(list)) }));
  }),
  valuesGroupedByCardIdAndFieldId: atom((get) =>
    keyBy(
      get(cacheTaxonomy.customFieldValue.all).list,
      ({ cardId, customFieldId }): string => `${cardId}:::${customFieldId}`,
    ),
  ),
  /** A card's values, keyed by custom field ID. */
  valuesByCardId,
  /** A function that returns the same as `valuesByCardId`. It changes with every value of any card. */
  valuesGetter: atom((get) => {
    const { allMap } = get(valuesGroupedByCardId);
    return (cardId: string) => keyByFieldId(allMap.get(cardId));
  }),
  valueByCardIdAndFieldId: ([cardId, fieldId]: readonly [cardId: string, fieldId: string]) =>
    valueFamilyByCardId(cardId)(fieldId),
};
