import { useAtomValue } from 'jotai';
import type { ComponentType, ReactNode } from 'react';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { useRemoveCustomFieldFilter } from './CustomFieldFilterProvider';
import { customFieldsAtom } from './customFieldFilterAtoms';
import { DateFilter } from './DateFilter';
import type { FieldFilterProps } from './FilterPill';
import { DropdownFilter, RatingFilter } from './ListFilter';
import { BasicStringFilter, NumberFilter, PhoneFilter, ProgressFilter, TextFilter } from './operatorFilters';
import './TasksRouteCustomFieldFilters.css';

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

/** The row of filter pills below the toolbar. Without a pill, there is no row. */
export function TasksRouteCustomFieldFilters({ plusButton }: { plusButton: ReactNode }) {
  const fields = useAtomValue(customFieldsAtom);
  const remove = useRemoveCustomFieldFilter();
  if (fields.length === 0) return null;
  return (
    <div className="TasksRouteCustomFieldFilters">
      {fields.map((field) => {
        const Pill = CustomFieldTypeToComponent[field.type];
        return Pill && <Pill key={field.id} customField={field} onClose={() => remove(field.id)} />;
      })}
      {plusButton}
    </div>
  );
}
