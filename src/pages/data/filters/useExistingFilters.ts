import { isEqual } from 'es-toolkit';
import { useMemo } from 'react';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import { SectionStatus } from '../../../model/enums/SectionStatus';
import { TeamsTagStatus } from '../../../model/enums/TeamsTagStatus';
import type { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getDropdownOptions } from '../customFields/dropdownOptions';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import {
  FILTER_UNASSIGNED_SEARCH_PARAM_NAME,
  FILTER_UNLABELED_SEARCH_PARAM_NAME,
  FILTER_UNTAGGED_SEARCH_PARAM_NAME,
  type FilterValue,
} from './FilterState';

/** `boardId` is null for a view over several boards. */
type Exists = (store: SyncStoreSnapshot, id: string, boardId: string | null) => boolean;

/** By filter. Those that are missing here have fixed options. */
const LOOKUPS: Readonly<Record<string, Exists>> = {
  assignees: ({ board: boards }, id, boardId) =>
    id === FILTER_UNASSIGNED_SEARCH_PARAM_NAME ||
    (boardId ? [boards.get(boardId)] : [...boards.values()]).some((board) => !!board?.members[id]),
  categories: ({ category }, id) => category.get(id)?.isDeleted === 0,
  labels: ({ label }, id) => id === FILTER_UNLABELED_SEARCH_PARAM_NAME || label.get(id)?.isDeleted === false,
  sections: ({ section }, id) => section.get(id)?.status === SectionStatus.ACTIVE,
  tags: ({ tag }, id) =>
    id.startsWith(FILTER_UNTAGGED_SEARCH_PARAM_NAME) || tag.get(id)?.status === TeamsTagStatus.ACTIVE,
};
const FIXED_FILTERS = ['chat', 'done', 'dueDate'];
const KINDS = ['board', 'category', 'customField', 'label', 'section', 'tag'] as const;

/**
 * Leaves out the filters on a tag, a list, a member or anything else that no longer exists. The menu doesn't offer it
 * any more, so that nobody could switch such a filter off.
 */
export function useExistingFilters<Filters extends object>(
  filters: Filters,
  boardId: string | null = null,
): Filters {
  const selector = useMemo(
    () => createDerivedSelector(KINDS, (store) => removeDeleted(filters, store, boardId), isEqual),
    [filters, boardId],
  );
  return useSyncStoreSubscription(selector);
}

function removeDeleted<Filters extends object>(
  filters: Filters,
  store: SyncStoreSnapshot,
  boardId: string | null,
): Filters {
  const entries = Object.entries(filters).map(([name, value]) => {
    if (!value || FIXED_FILTERS.includes(name)) return [name, value];
    const exists = LOOKUPS[name];
    if (!exists) return [name, removeDeletedOptions(value, store.customField.get(name))];
    return [name, Array.isArray(value) ? value.filter((id) => exists(store, id, boardId)) : value];
  });
  return Object.fromEntries(entries);
}

/** The filter on a custom field ends with the field and, if it is a dropdown, with the last chosen option. */
function removeDeletedOptions(value: FilterValue, field: CustomFieldRecord | undefined): FilterValue {
  if (!field) return undefined;
  if (field.type !== CustomFieldType.Dropdown || !Array.isArray(value)) return value;
  const ids = ['unset', ...getDropdownOptions(field).map(({ id }) => id)];
  const existing = value.filter((id) => ids.includes(id));
  return existing.length > 0 ? existing : undefined;
}
