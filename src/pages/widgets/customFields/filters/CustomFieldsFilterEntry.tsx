import { useAtomValue } from 'jotai';
import { SquareDashed } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { FilterSimpleList } from '../../filterMenu/FilterSimpleList';
import { useToggleCustomFieldFilter } from './CustomFieldFilterProvider';
import { customFieldFilterIdsAtom, isFilterableField } from './customFieldFilterAtoms';

/** Chooses the custom fields that have a filter pill. The conditions are edited in the pills. */
export function CustomFieldsFilterEntry({ fields }: { fields: readonly CustomFieldRecord[] }) {
  const { formatMessage } = useI18n();
  const shownIds = useAtomValue(customFieldFilterIdsAtom);
  const toggle = useToggleCustomFieldFilter();
  const options = fields.filter(isFilterableField).map(({ id, name }) => ({ id, value: id, text: name }));
  if (options.length === 0) return null;
  return (
    <FilterSimpleList
      id="custom-fields"
      mode="multiple"
      text={formatMessage('CardRecurrenceModal.customFields')}
      startAdornment={<SquareDashed aria-hidden />}
      isActive={shownIds.length > 0}
      options={options}
      value={shownIds}
      onOptionClick={toggle}
      onChange={() => {}}
    />
  );
}
