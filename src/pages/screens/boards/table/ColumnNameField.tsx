/*
 * Lets a custom field be renamed in its column header. The typed text lives in the rename hook:
 * typing updates it, and the blur handler is the one place that saves it, so the keys that end
 * editing don't save by themselves.
 */
import type { KeyboardEvent } from 'react';
import type { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { DynamicTextField } from '../../../kit/fields/DynamicTextField';
import { FIELD_FRAME_PROPS, leaveField } from '../../../kit/focus/fieldFrame';
import { preventParentDrag } from '../../../kit/overlays/preventParentDrag';
import { useRenameField } from '../../../widgets/customFields/settings/useRenameField';

/**
 * Enter and Escape take the same path here. Neither resets the typed text.
 */
function endWithKeys(event: KeyboardEvent<HTMLInputElement>): void {
  // While an input method is composing, Enter and Escape belong to it, for example to accept a
  // suggested word, and must not end the editing.
  if (event.nativeEvent.isComposing || (event.key !== 'Enter' && event.key !== 'Escape')) return;
  event.preventDefault();
  leaveField(event.currentTarget);
}

/** The name of a custom field in its column's header, which renames the field. */
export function ColumnNameField({ field }: { field: CustomFieldRecord }) {
  const { name, isSaving, setTyped, saveTyped } = useRenameField(field);
  return (
    <span {...FIELD_FRAME_PROPS}>
      <DynamicTextField
        aria-label={field.name}
        dir="auto"
        data-private="lipsum"
        disabled={isSaving}
        value={name}
        onChange={({ target }) => setTyped(target.value)}
        onBlur={saveTyped}
        onKeyDown={endWithKeys}
        onPointerDown={preventParentDrag}
      />
    </span>
  );
}
