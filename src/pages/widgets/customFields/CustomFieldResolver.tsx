import { isEqual } from 'es-toolkit';
import { useAtomValue } from 'jotai';
import { type ComponentType, useMemo, useState } from 'react';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import { customFieldSelectors } from '../../data/customFields/customFieldSelectors';
import { type DropdownOption, getDropdownOptions } from '../../data/customFields/dropdownOptions';
import { getColumnCurrency } from '../../data/customFields/getColumnCurrency';
import { useSyncCreateCustomFieldValue } from '../../data/customFields/useSyncCreateCustomFieldValue';
import { useSyncContext } from '../../data/store/SyncContext';
import { useSyncSaveText } from '../../data/store/useSyncSaveText';
import { customFieldsConfig } from './customFieldsConfig';
import type {
  DropdownItem,
  EditorValue,
  FieldEditorProps,
  FieldEditorVariant,
} from './editors/FieldEditorProps';
import { resolveValue, toStoredValue } from './fieldValues';

interface CustomFieldResolverProps {
  customField: CustomFieldRecord;
  card: Pick<CardRecord, 'id'>;
  disabled?: boolean | undefined;
  variant?: FieldEditorVariant | undefined;
  hasVisibleLabel?: boolean | undefined;
  /** The stored value to show until the store has a record for it. */
  initialValue?: unknown;
}

function toItem({ id, name, color }: DropdownOption): DropdownItem {
  return { label: name, value: id, color };
}

/** Shows a card's value of a custom field in the editor for the field's type, and saves what it commits. */
export function CustomFieldResolver({
  customField,
  card,
  initialValue,
  ...editorProps
}: CustomFieldResolverProps) {
  const record = useAtomValue(customFieldSelectors.valueByCardIdAndFieldId([card.id, customField.id]));
  /** The record leaves the store together with the card, for example when somebody archives it. */
  const [lastRecord, setLastRecord] = useState(record);
  if (record && record !== lastRecord) setLastRecord(record);
  const saveValue = useSyncSaveText('customFieldValue', lastRecord?.id ?? '');
  const createValue = useSyncCreateCustomFieldValue();
  const sync = useSyncContext();

  const storedValue = lastRecord ? lastRecord.value : initialValue;
  const value = useMemo(() => resolveValue(customField, storedValue), [customField, storedValue]);
  const items = useMemo(() => getDropdownOptions(customField).map(toItem), [customField]);

  const commit = (next: EditorValue | null, outdatedTime?: number) => {
    const stored = toStoredValue(customField.type, next);
    // Editors also commit when the user only visits them. If that stored an empty value, the service would refuse the
    // one that another member has entered offline.
    if (isEqual(stored, storedValue ?? null)) return;
    if (lastRecord) saveValue('value', stored, outdatedTime);
    else createValue({ cardId: card.id, customFieldId: customField.id, value: stored });
  };

  // A newer service may know types that this version doesn't.
  const Editor = customFieldsConfig.display[customField.type]?.component as
    | ComponentType<FieldEditorProps<EditorValue>>
    | undefined;
  return (
    Editor && (
      <Editor
        {...editorProps}
        label={customField.name}
        value={value}
        updateTime={lastRecord?.lastUpdateDate}
        items={items}
        getCurrency={() => getColumnCurrency(sync.read(), customField.id)}
        draftKey={`${card.id} ${customField.id}`}
        onChange={commit}
      />
    )
  );
}
