import { isCardNoteValid } from '../../../../model/cards/isCardNoteValid';
import { PaneNote } from '../../paneFields/PaneNote';
import type { PaneText } from '../../paneFields/usePaneText';

export interface CardNoteData {
  note: string;
  updateTime?: PaneText['updateTime'];
  /** Called after a pause in typing, on blur and when the pane closes. */
  setNote?: PaneText['onCommit'] | undefined;
  /** Called on blur if the user typed. */
  onEdited?: (() => void) | undefined;
}

export function CardNote({
  note,
  updateTime,
  setNote,
  onEdited,
  disabled,
}: CardNoteData & { disabled: boolean }) {
  if (disabled && note === '') return null;
  return (
    <PaneNote
      readOnly={disabled}
      text={{
        storedValue: note,
        isValid: isCardNoteValid,
        updateTime,
        isEditable: !disabled,
        onCommit: (text, outdatedTime) => setNote?.(text, outdatedTime),
        onEdited,
      }}
    />
  );
}
