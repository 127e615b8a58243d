/*
 * Lets the user rename a workspace in a small dialog. The typed text is kept as a draft together
 * with the name it was based on, and submitting hands the edit to the sync layer and closes the
 * dialog without waiting for a response.
 */
import type { FormEvent } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useKeptState } from '../../../data/settings/useKeptState';
import { useSyncUpdateSpaces } from '../../../data/workspaces/useSyncUpdateSpaces';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { TextField } from '../../../kit/fields/TextField';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { WorkspacePrompt } from './WorkspacePrompt';

interface WorkspaceRenameModalProps {
  isVisible: boolean;
  space: SpaceRecord;
  onClose: () => void;
}

/** The new name is synced like any other edit, so renaming also works offline. */
export function WorkspaceRenameModal({ isVisible, space, onClose }: WorkspaceRenameModalProps) {
  return (
    <BackdropCardModal isVisible={isVisible} onClose={onClose}>
      <RenameForm space={space} onClose={onClose} />
    </BackdropCardModal>
  );
}

function RenameForm({ space: { id, name }, onClose }: Omit<WorkspaceRenameModalProps, 'isVisible'>) {
  const { formatMessage } = useI18n();
  const updateSpaces = useSyncUpdateSpaces();
  // A rename on another device replaces the typed text.
  const [draft, setDraft] = useKeptState(`workspace ${id}`, { base: name, text: name });
  // If the name was "Home" when the user typed "Home 2" and it becomes "Office" elsewhere, the
  // draft's base no longer matches and the field shows "Office".
  const text = draft.base === name ? draft.text : name;

  const submit = (event: FormEvent) => {
    event.preventDefault();
    // A name of nothing but spaces is refused, under the same condition that disables the button.
    if (!text.trim()) return;
    // An unchanged name closes the dialog without creating an edit. The text is saved as typed,
    // including spaces at its ends.
    if (text !== name) updateSpaces([{ id, key: 'name', value: text }]);
    onClose();
  };
  const label = formatMessage('WorkspaceRenameModal.workspacename-input-placeholder');
  return (
    <WorkspacePrompt
      title={label}
      submitButton={
        <ConfirmDialogButton type="submit" theme="primary" disabled={!text.trim()}>
          {formatMessage('_.buttons.save')}
        </ConfirmDialogButton>
      }
      onSubmit={submit}
    >
      <TextField
        autoFocus
        value={text}
        placeholder={label}
        aria-label={label}
        privateInSessionReplay
        onChange={(typed) => setDraft({ base: name, text: typed })}
      />
    </WorkspacePrompt>
  );
}
