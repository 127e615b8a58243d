import { useEffect, useId } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useLatest } from '../../../kit/hooks/useLatest';
import { MiniToastNotificationTheme } from '../../../kit/toasts/MiniToastNotificationSpec';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';

interface Options {
  hasUnsavedChanges: boolean;
  onSave: () => void;
  onClose: () => void;
}

/** Tab never leaves the dialog, so this is the only way for the keyboard to reach the toast. */
function focusButton(label: HTMLElement | null): void {
  label?.closest('button')?.focus({ preventScroll: true });
}

/** Returns a function that closes the dialog, or offers in a toast to save or discard its changes. */
export function useUnsavedChangesPrompt(options: Options): () => void {
  const toasts = useMiniToastNotifications();
  const id = useId();
  // The user can go on editing while the toast is shown.
  const latest = useLatest(options);
  useEffect(() => () => toasts.delete(id), [toasts, id]);

  return () => {
    toasts.deleteAll();
    if (!options.hasUnsavedChanges) return options.onClose();
    toasts.set({
      id,
      theme: MiniToastNotificationTheme.ACTION,
      message: <FormattedMessage id="WorkspaceManagementModal.unsaved-changes" />,
      actionsId: ['SAVE', 'DISCARD'],
      renderButton: (action) =>
        action === 'SAVE' ? (
          <span ref={(label) => focusButton(label)}>
            <FormattedMessage id="_.buttons.save" />
          </span>
        ) : (
          <FormattedMessage id="_.buttons.discard" />
        ),
      onActionClick: (action) => (action === 'SAVE' ? latest.current.onSave() : latest.current.onClose()),
    });
  };
}
