/*
 * Provides the export and delete buttons below the archived tasks. Each action runs through its
 * own `useDialogRequest`, whose busy state turns the button's icon into a spinner and blocks both
 * buttons, so the two can't be started side by side. Export starts at once, whereas deletion first
 * has to be confirmed in a modal.
 */
import { Download, Trash2 } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncExportAllDoneTasks } from '../../../data/doneTasks/useSyncExportAllDoneTasks';
import { useDialogRequest } from '../../../data/rest/useDialogRequest';
import { IconButton } from '../../../kit/buttons/IconButton';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import './SettingsMenuDoneTasksFooter.css';

interface SettingsMenuDoneTasksFooterProps {
  /**
   * True while there is nothing to export or delete.
   */
  disabled: boolean;
  deleteAllDoneTasks: () => Promise<void>;
}

/** The buttons that e-mail all archived tasks to the user, and that delete them. */
export function SettingsMenuDoneTasksFooter({
  disabled,
  deleteAllDoneTasks,
}: SettingsMenuDoneTasksFooterProps) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const exportAll = useSyncExportAllDoneTasks();
  const deleteButton = useRef<HTMLButtonElement>(null);
  const [isConfirming, setIsConfirming] = useState(false);
  // `theme` stands after the spread so that it replaces any theme set by `errorNotification`; this
  // message announces a sent e-mail and not a failure.
  const exporting = useDialogRequest(() => {
    const text = formatMessage('SettingsMenuDoneTasks.notifications.email-send');
    toasts.set({ ...errorNotification(text), theme: 'ACTION' });
  });
  // Nothing is announced here after a deletion, hence the empty callback; the hook is used for
  // running the request and for its busy state.
  const deletion = useDialogRequest(() => {});
  // The `disabled` attribute would take the focus from the pressed button.
  const isDisabled = disabled || exporting.isBusy || deletion.isBusy;
  // `aria-disabled` only informs assistive technology and doesn't stop clicks, so each handler has
  // to check `isDisabled` itself. A new button here needs the same check.
  return (
    <footer className="SettingsMenuDoneTasksFooter">
      <TooltipSmallInfo text={formatMessage('_.buttons.export')}>
        <IconButton
          aria-label={formatMessage('_.buttons.export')}
          aria-disabled={isDisabled}
          onClick={() => !isDisabled && void exporting.run(exportAll)}
        >
          {exporting.isBusy ? <LoadingSpinnerIcon /> : <Download aria-hidden />}
        </IconButton>
      </TooltipSmallInfo>
      <TooltipSmallInfo text={formatMessage('_.buttons.delete-all')}>
        <IconButton
          ref={deleteButton}
          aria-label={formatMessage('_.buttons.delete-all')}
          aria-disabled={isDisabled}
          onClick={() => !isDisabled && setIsConfirming(true)}
        >
          {deletion.isBusy ? <LoadingSpinnerIcon /> : <Trash2 aria-hidden />}
        </IconButton>
      </TooltipSmallInfo>
      <ConfirmModal
        fromRef={deleteButton}
        isVisible={isConfirming}
        headerElement={formatMessage('SettingsMenuDoneTasksDeleteAllModal.title')}
        mainElement={formatMessage('SettingsMenuDoneTasksDeleteAllModal.content')}
        declineElement={formatMessage('_.buttons.dismiss-question')}
        acceptElement={formatMessage('_.buttons.delete')}
        onDecline={() => setIsConfirming(false)}
        onAccept={() => {
          // The modal closes before the request starts, so the progress shows on the delete button
          // and not in the dialog.
          setIsConfirming(false);
          void deletion.run(deleteAllDoneTasks);
        }}
      />
    </footer>
  );
}
