/*
 * Lets the user rename a checklist in a text area whose changes are saved with a delay.
 * `useDeferUpdate` supplies the text to show and takes each change, and its commit writes the
 * trimmed text to the store under the checklist's ID. Enter and Escape end the editing by moving
 * the focus to an enclosing element.
 */
import type { KeyboardEvent } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import type { CardChecklistRecord } from '../../../model/records/CardChecklistRecord';
import { useSyncSaveText } from '../../data/store/useSyncSaveText';
import { isChecklistNameValid } from '../../data/updates/nameRules';
import { NotesTextArea } from '../../kit/fields/NotesTextArea';
import { useDeferUpdate } from '../../kit/fields/useDeferUpdate';
import { preventParentDrag } from '../../kit/overlays/preventParentDrag';
import './CheckListNameField.css';

interface CheckListNameFieldProps {
  checklist: Pick<CardChecklistRecord, 'id' | 'name' | 'nameUpdateTime'>;
  readonly: boolean;
}

/**
 * Shift is not checked, so Shift+Enter ends the editing here, unlike in the name of an item.
 */
function endEditing(event: KeyboardEvent<HTMLElement>): void {
  if ((event.key !== 'Enter' && event.key !== 'Escape') || event.nativeEvent.isComposing) return;
  event.preventDefault();
  // The blur that follows calls `flush`. If no enclosing element has this `tabindex`, the focus
  // stays in the field.
  event.currentTarget.closest<HTMLElement>('[tabindex="-1"]')?.focus();
}

export function CheckListNameField({ checklist, readonly }: CheckListNameFieldProps) {
  const { formatMessage } = useI18n();
  const saveText = useSyncSaveText('cardChecklist', checklist.id);
  const { value, setValue, flush } = useDeferUpdate({
    storedValue: checklist.name,
    updateTime: checklist.nameUpdateTime,
    isEditable: !readonly,
    isValid: isChecklistNameValid,
    onCommit: (text, outdatedTime) => saveText('name', text.trim(), outdatedTime),
  });
  return (
    <div className="CheckListNameField">
      <NotesTextArea
        isPlainUntilEdited
        className="CheckListNameField__text"
        aria-label={formatMessage('CreateCheckListTooltipContent.name-placeholder')}
        maxLength={CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH}
        readOnly={readonly}
        value={value}
        onChange={setValue}
        onBlur={flush}
        onKeyDown={endEditing}
        onPointerDown={preventParentDrag}
      />
    </div>
  );
}
