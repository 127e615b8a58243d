/*
 * Provides the two editable parts of a checklist item, its checkbox and its name. A click on the
 * checkbox writes the status at once, whereas a typed name goes through `useDeferUpdate` before
 * `useSyncSaveText` gets it. The status links the two, because the name of a checked item is
 * locked until the item is active again.
 */
import type { KeyboardEvent } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import type { CardChecklistItemRecord } from '../../../model/records/CardChecklistItemRecord';
import { useSyncUpdateChecklistItems } from '../../data/checklists/useSyncUpdateChecklistItems';
import { useSyncSaveText } from '../../data/store/useSyncSaveText';
import { isChecklistItemNameValid } from '../../data/updates/nameRules';
import { NotesTextArea } from '../../kit/fields/NotesTextArea';
import { useDeferUpdate } from '../../kit/fields/useDeferUpdate';
import { preventParentDrag } from '../../kit/overlays/preventParentDrag';
import { TaskItemCheckbox } from '../checkbox/TaskItemCheckbox';
import './CheckListItemFields.css';

interface CheckListItemFieldProps {
  item: CardChecklistItemRecord;
  disabled: boolean;
}

export function CheckListItemCheckbox({ item: { id, name, status }, disabled }: CheckListItemFieldProps) {
  const updateItems = useSyncUpdateChecklistItems();
  const check = (isNowChecked: boolean) => {
    const value = isNowChecked ? CardCheckListItemStatus.CHECKED : CardCheckListItemStatus.ACTIVE;
    updateItems([{ id, key: 'status', value }]);
  };
  return (
    <span className="CheckListItemCheckbox" onPointerDown={preventParentDrag}>
      <TaskItemCheckbox
        size="small"
        aria-label={name}
        checked={status === CardCheckListItemStatus.CHECKED}
        disabled={disabled}
        onClick={check}
      />
    </span>
  );
}

interface CheckListItemNameProps extends CheckListItemFieldProps {
  /** Called for Enter and Escape. The caller must move the focus. */
  onEnd: () => void;
}

/** The text of an item, which can be changed until the item is checked. */
export function CheckListItemName({ item, disabled, onEnd }: CheckListItemNameProps) {
  const { id } = item;
  const { formatMessage } = useI18n();
  const saveText = useSyncSaveText('checklistItem', id);
  const isChecked = item.status === CardCheckListItemStatus.CHECKED;
  // The field shows `name.value` and not the record's name, so typed text is visible before it is
  // committed.
  const name = useDeferUpdate({
    storedValue: item.name,
    updateTime: item.nameUpdateTime,
    isEditable: !disabled && !isChecked,
    isValid: isChecklistItemNameValid,
    // The text is handed on without the trimming that `CheckListNameField` does.
    onCommit: (value, outdatedTime) => saveText('name', value, outdatedTime),
  });
  const endEditing = (event: KeyboardEvent) => {
    // Shift+Enter does not count as an end, so it can still insert a line break.
    const isEnd = event.key === 'Escape' || (event.key === 'Enter' && !event.shiftKey);
    // During composition with an input method, Enter confirms the characters and must not end the
    // editing.
    if (!isEnd || event.nativeEvent.isComposing) return;
    event.preventDefault();
    // Moving the focus away blurs the field, which calls `flush`. Escape takes the same path as
    // Enter, so it does not bring back the old text.
    onEnd();
  };
  return (
    <NotesTextArea
      isPlainUntilEdited
      aria-label={formatMessage('CheckListItem.name')}
      maxLength={CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH}
      disabled={isChecked}
      readOnly={disabled || isChecked}
      value={name.value}
      onChange={name.setValue}
      onBlur={name.flush}
      onKeyDown={endEditing}
      onPointerDown={preventParentDrag}
    />
  );
}
