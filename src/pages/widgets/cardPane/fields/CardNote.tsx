import { isCardNoteValid } from '../../../../model/cards/isCardNoteValid';
import { PaneNote } from '../../paneFields/PaneNote';

export interface CardNoteData {
  note: string;
  /** Called after a pause in typing, on blur and when the pane closes. */
  setNote?: ((note: string) => void) | undefined;
  /** Called on blur if the user typed. */
  onEdited?: (() => void) | undefined;
}

export function CardNote({ note, setNote, onEdited, disabled }: CardNoteData & { disabled: boolean }) {
  if (disabled && note === '') return null;
  return (
    <PaneNote
      readOnly={disabled}
      text={{ storedValue: note, isValid: isCardNoteValid, onCommit: (text) => setNote?.(text), onEdited }}
    />
  );
}
