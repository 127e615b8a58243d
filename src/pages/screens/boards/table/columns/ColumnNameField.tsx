/*
 * Connects a text field in the column header to useRenameField: typing updates the pending name,
 * and leaving the field saves it.
 */
import type { CustomFieldRecord } from '../../../../../model/records/CustomFieldRecord';
import { DynamicTextField } from '../../../../kit/fields/DynamicTextField';
import { leaveFieldWithKey, NAME_FRAME_PROPS } from '../../../../kit/focus/fieldFrame';
import { useRenameField } from '../../../../widgets/customFields/settings/useRenameField';
import './ColumnNameField.css';

/** The name of a custom field in its column's header, which renames the field. */
export function ColumnNameField({ field }: { field: CustomFieldRecord }) {
  // The label uses the stored field.name, so it stays the same during typing, while the value and
  // tooltip follow this name.
  const { name, isSaving, setTyped, saveTyped } = useRenameField(field);
  return (
    <span className="ColumnNameField" {...NAME_FRAME_PROPS}>
      <DynamicTextField
        aria-label={field.name}
        title={name}
        dir="auto"
        data-private="lipsum"
        disabled={isSaving}
        value={name}
        onChange={({ target }) => setTyped(target.value)}
        onBlur={saveTyped}
        onKeyDown={leaveFieldWithKey}
      />
    </span>
  );
}
