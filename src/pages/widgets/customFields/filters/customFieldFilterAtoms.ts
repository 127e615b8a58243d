import { atom } from 'jotai';
import { atomWithReset } from 'jotai/utils';
import { atomFamily } from 'jotai-family';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import type { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { customFieldSelectors } from '../../../data/customFields/customFieldSelectors';
import { cacheTaxonomy } from '../../../data/store/cacheTaxonomy';

/** The fields that have a filter pill on the open board or custom view, in the order of the pills. */
export const customFieldFilterIdsAtom = atomWithReset<readonly string[]>([]);

/** The records of `customFieldFilterIdsAtom`. */
export const customFieldsAtom = atom((get) => {
  const { dictionary } = get(cacheTaxonomy.customField.all);
  return get(customFieldFilterIdsAtom).flatMap((id) => dictionary.get(id) ?? []);
});

/** Adds a field's pill, or removes it. Use `useToggleCustomFieldFilter` if the field may have a condition. */
export const customFieldFilterToggleAtom = atom(null, (_, set, id: string) =>
  set(customFieldFilterIdsAtom, (ids) =>
    ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id],
  ),
);

export function isFilterableField({ type }: CustomFieldRecord): boolean {
  return type !== CustomFieldType.Duration;
}

/** The board's fields that don't have a pill. */
export const otherCustomFieldsAtom = atomFamily((boardId: string) =>
  atom((get) => {
    const ids = get(customFieldFilterIdsAtom);
    return get(customFieldSelectors.byBoardId(boardId)).list.filter(
      (field) => isFilterableField(field) && !ids.includes(field.id),
    );
  }),
);
