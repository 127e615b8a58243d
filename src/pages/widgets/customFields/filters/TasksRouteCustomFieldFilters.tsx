/*
 * Renders the pills that filter cards by custom field. The atom supplies the fields in pill order,
 * and a table maps the type of each one to the component that edits its condition. Closing a pill
 * goes through the remove callback of the filter provider, not through the plain toggle atom. The
 * plus button comes from the caller, so the same row can serve one board or several.
 */
import { useAtomValue } from 'jotai';
import type { ComponentType, ReactNode } from 'react';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useRemoveCustomFieldFilter } from './CustomFieldFilterProvider';
import { customFieldsAtom } from './customFieldFilterAtoms';
import { DateFilter } from './DateFilter';
import type { FieldFilterProps } from './FilterPill';
import { DropdownFilter, RatingFilter } from './ListFilter';
import { BasicStringFilter, NumberFilter, PhoneFilter, ProgressFilter, TextFilter } from './operatorFilters';
import './TasksRouteCustomFieldFilters.css';

/**
 * As a Record over the whole enum, this table fails the type check when a new field type has no
 * entry. Null marks a type without a pill, and the row skips its fields.
 */
const CustomFieldTypeToComponent: Readonly<Record<CustomFieldType, ComponentType<FieldFilterProps> | null>> =
  {
    [CustomFieldType.Text]: TextFilter,
    [CustomFieldType.Email]: TextFilter,
    [CustomFieldType.Link]: BasicStringFilter,
    [CustomFieldType.Location]: BasicStringFilter,
    [CustomFieldType.Number]: NumberFilter,
    [CustomFieldType.Currency]: NumberFilter,
    [CustomFieldType.Phone]: PhoneFilter,
    [CustomFieldType.Progress]: ProgressFilter,
    [CustomFieldType.Date]: DateFilter,
    [CustomFieldType.Dropdown]: DropdownFilter,
    [CustomFieldType.Rating]: RatingFilter,
    [CustomFieldType.Duration]: null,
  };

interface TasksRouteCustomFieldFiltersProps {
  plusButton: ReactNode;
  /** In a view of several boards, the pills name the board of their field. */
  boards?: readonly BoardRecord[];
}

/** The row of filter pills below the toolbar. Without a pill, there is no row. */
export function TasksRouteCustomFieldFilters({ plusButton, boards = [] }: TasksRouteCustomFieldFiltersProps) {
  const fields = useAtomValue(customFieldsAtom);
  const remove = useRemoveCustomFieldFilter();
  // This also hides the plus button, so the first pill has to be added from elsewhere. The return
  // must stay below the hooks, which have to run on each render.
  if (fields.length === 0) return null;
  return (
    <div className="TasksRouteCustomFieldFilters">
      {fields.map((field) => {
        const Pill = CustomFieldTypeToComponent[field.type];
        // With one board or none the name stays undefined, since it would be the same on each
        // pill.
        const board = boards.length > 1 ? boards.find(({ id }) => id === field.boardId) : undefined;
        return (
          Pill && (
            <Pill
              key={field.id}
              customField={field}
              boardName={board?.name}
              onClose={() => remove(field.id)}
            />
          )
        );
      })}
      {plusButton}
    </div>
  );
}
