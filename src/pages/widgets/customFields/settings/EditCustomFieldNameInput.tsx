/*
 * Shows a custom field's name as an editable text with buttons for its options and its deletion.
 * The rename hook owns the typed name, the unsaved edit and the saving state, and a name is saved
 * on blur or Enter. Options take a longer path: the options dialog returns a draft, which is
 * checked against the options that cards use, and is saved at once or after a confirmation.
 * Deletion is left to the caller.
 */
import { Trash2 } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import type { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { getDropdownOptions, getUsedOptionIds } from '../../../data/customFields/dropdownOptions';
import { useSyncContext } from '../../../data/store/SyncContext';
import { IconButton } from '../../../kit/buttons/IconButton';
import { DynamicTextField } from '../../../kit/fields/DynamicTextField';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { classNames } from '../../../kit/utils/classNames';
import { preventDefault } from '../../../kit/utils/preventDefault';
import { type DropdownFieldDraft, DropdownOptionsModal } from '../creation/DropdownOptionsModal';
import { useRenameField } from './useRenameField';
import './EditCustomFieldNameInput.css';

interface EditCustomFieldNameInputProps {
  customField: CustomFieldRecord;
  className?: string | undefined;
  disabled: boolean;
  pending: boolean;
  onDelete?: (() => void) | undefined;
}

/** Renames a field, and offers to edit a dropdown field's options and to delete the field. */
export function EditCustomFieldNameInput({
  customField,
  className,
  disabled,
  pending,
  onDelete,
}: EditCustomFieldNameInputProps) {
  const { formatMessage } = useI18n();
  // These are the values being edited, not necessarily those of the record: the name includes
  // unsaved typing, and name, properties and base come from an edit that is still waiting to be
  // sent, if there is one.
  const { name, properties, base, isSaving, setTyped, save, saveTyped } = useRenameField(customField);
  /** The field as it was when the user began to edit its options. Null while they are not being edited. */
  const [opened, setOpened] = useState<(DropdownFieldDraft & { field: CustomFieldRecord }) | null>(null);
  /** What the user wanted to save when they were asked whether cards may lose the removed options. */
  const [asked, setAsked] = useState<{ draft: DropdownFieldDraft; removed: string } | null>(null);
  // Separate from the question itself, so that the names of the removed options stay in the dialog
  // when it is hidden.
  const [isAsking, setIsAsking] = useState(false);
  const { read } = useSyncContext();
  // Covers a save in this component and a deletion that the caller reports. Both lock the name and
  // the buttons and show the spinner.
  const isBusy = isSaving || pending;

  // Saves against the field as it was when the options were opened, not as it is now, so the save
  // knows which state the user's changes started from. Other properties are carried over, and only
  // the options are replaced.
  const saveOptions = (draft: DropdownFieldDraft) => {
    if (!opened) return;
    const { field } = opened;
    // Both dialogs close before the request finishes. The promise needs no handling here, because
    // the hook catches a failed request and reports it in a toast.
    setIsAsking(false);
    setOpened(null);
    void save({
      name: draft.name,
      properties: { ...field.properties, dropdownOptions: draft.options },
      base: field,
    });
  };
  // Asks only about options that are both removed and in use. If the field had A, B and C, the
  // draft keeps A, and cards use A and B, the user is asked about B alone, while C goes without a
  // question. The comparison is by id, so a renamed option counts as kept.
  const confirmOptions = (draft: DropdownFieldDraft) => {
    // Read at the moment of saving, since cards may have changed while the dialog was open.
    const used = getUsedOptionIds(read(), customField.id);
    const kept = new Set(draft.options.map(({ id }) => id));
    const removed = opened?.options.filter(({ id }) => used.has(id) && !kept.has(id)) ?? [];
    if (removed.length === 0) {
      saveOptions(draft);
      return;
    }
    setAsked({ draft, removed: removed.map((option) => option.name).join(', ') });
    // The options dialog is not closed here, so declining leads back to it with nothing saved.
    setIsAsking(true);
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the handler only stops propagation
    // biome-ignore lint/a11y/useKeyWithClickEvents: the handler only stops propagation
    <div
      className={classNames('EditCustomFieldNameInput', className)}
      onClick={(event) => {
        // The space beside the controls belongs to the row.
        if (event.target !== event.currentTarget) event.stopPropagation();
      }}
    >
      <DynamicTextField
        className="EditCustomFieldNameInput__input"
        dir="auto"
        data-private="lipsum"
        aria-label={formatMessage('_.placeholders.fieldName')}
        value={name}
        disabled={disabled}
        readOnly={isBusy}
        onChange={({ target }) => setTyped(target.value)}
        onBlur={saveTyped}
        onKeyDown={(event) => {
          // While an input method is composing text, Enter confirms the composition and must not
          // save a half-written name.
          if (event.key === 'Enter' && !event.nativeEvent.isComposing) saveTyped();
        }}
      />
      <span className="EditCustomFieldNameInput__end">
        {customField.type === CustomFieldType.Dropdown && !disabled && (
          <button
            type="button"
            className="EditCustomFieldNameInput__options"
            disabled={isBusy}
            // Leaving the input would save a typed name, which disables the button before the click.
            onMouseDown={preventDefault}
            onClick={() =>
              setOpened({ name, options: getDropdownOptions({ ...customField, properties }), field: base })
            }
          >
            {formatMessage('_.customFields.options')}
          </button>
        )}
        {!disabled && (
          <IconButton
            aria-label={formatMessage('_.buttons.delete')}
            disabled={isBusy}
            onMouseDown={preventDefault}
            onClick={onDelete}
          >
            {isBusy ? <LoadingSpinnerIcon /> : <Trash2 aria-hidden />}
          </IconButton>
        )}
      </span>
      <DropdownOptionsModal
        isVisible={opened !== null}
        value={opened ?? { name, options: [] }}
        onClose={() => setOpened(null)}
        onSave={confirmOptions}
      />
      <ConfirmModal
        isVisible={isAsking}
        headerElement={formatMessage('_.confirm-dialog.are-you-sure')}
        mainElement={<bdi data-private="lipsum">{asked?.removed}</bdi>}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.delete')}
        onDecline={() => setIsAsking(false)}
        onAccept={() => asked && saveOptions(asked.draft)}
      />
    </div>
  );
}
