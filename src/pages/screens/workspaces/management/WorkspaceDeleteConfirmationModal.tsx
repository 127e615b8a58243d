/*
 * Asks for confirmation before a workspace is deleted, then sends the request to the service. The
 * modal supplies the backdrop and closes through onDecline, while the form inside it holds the
 * busy state and does the work. On success the user's details are refreshed and onAccept is
 * called, and on failure the dialog stays open with an error toast so that the user can try again.
 */
import { type FormEvent, type ReactNode, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useAuthRefreshUserDetails } from '../../../auth/useAuthRefreshUserDetails';
import { useSyncDeleteWorkspace } from '../../../data/workspaces/useSyncDeleteWorkspace';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { useRequestErrorToast } from '../useRequestErrorToast';
import { WorkspacePrompt } from './WorkspacePrompt';

interface WorkspaceDeleteConfirmationModalProps {
  isVisible: boolean;
  space: SpaceRecord;
  /** Called once the service has deleted the workspace. */
  onAccept: () => void;
  onDecline: () => void;
}

export function WorkspaceDeleteConfirmationModal({
  isVisible,
  onDecline,
  ...formProps
}: WorkspaceDeleteConfirmationModalProps) {
  return (
    <BackdropCardModal isVisible={isVisible} onClose={onDecline}>
      <DeleteForm {...formProps} />
    </BackdropCardModal>
  );
}

/** "Cancel" has the initial focus, because a deleted workspace can't be restored. */
function DeleteForm({ space, onAccept }: Pick<WorkspaceDeleteConfirmationModalProps, 'space' | 'onAccept'>) {
  const { formatMessage } = useI18n();
  const deleteWorkspace = useSyncDeleteWorkspace();
  const refreshUserDetails = useAuthRefreshUserDetails();
  const showError = useRequestErrorToast();
  const [isBusy, setIsBusy] = useState(false);

  const submit = async (event: FormEvent) => {
    event.preventDefault();
    // The busy flag stays set until the request fails, so a further submit in the meantime doesn't
    // send a second delete request.
    if (isBusy) return;
    setIsBusy(true);
    try {
      await deleteWorkspace(space.id);
      refreshUserDetails();
      onAccept();
    } catch (error) {
      // This is reset just on failure. After a success the form stays busy, because onAccept is
      // expected to take the dialog away.
      setIsBusy(false);
      showError(error);
    }
  };
  return (
    <WorkspacePrompt
      title={formatMessage('WorkspaceDeleteConfirmationModal.title')}
      submitButton={
        <ConfirmDialogButton type="submit" theme="danger" loading={isBusy}>
          {formatMessage('WorkspaceDeleteConfirmationModal.button.delete')}
        </ConfirmDialogButton>
      }
      onSubmit={submit}
    >
      <p data-private="lipsum">
        {formatMessage('WorkspaceDeleteConfirmationModal.content', {
          workspaceName: space.name,
          // The translated text can contain a b tag, which this turns into a real element around
          // its content.
          b: (chunks: ReactNode) => <b>{chunks}</b>,
        })}
      </p>
    </WorkspacePrompt>
  );
}
