/*
 * Shows a warning bar while saving fails and a dialog while the application wants to quit. It
 * keeps no state: both follow the props, and each answer goes out through onAnswer.
 */
import { useEffect } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { QuitAnswer, SaveStatusMessage } from '../../../model/ipc/SaveStatusMessage';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { ConfirmModalContent } from '../../kit/modals/ConfirmModalContent';
import { NotificationBarTheme } from '../../kit/toasts/NotificationBarContext';
import { NotificationBarOutlet } from '../../kit/toasts/NotificationBarOutlet';

interface AppSaveFailureLayoutProps extends SaveStatusMessage {
  onAnswer: (answer: QuitAnswer) => void;
}

export function AppSaveFailureLayout({ isFailing, isQuitting, onAnswer }: AppSaveFailureLayoutProps) {
  useEffect(() => {
    // Tells the other side that the question is being shown, before the user has chosen anything.
    if (isQuitting) onAnswer('asking');
  }, [isQuitting, onAnswer]);
  // The roles of the buttons are swapped: accepting means to stay and declining means to quit.
  // Closing the dialog in another way also answers stay, so leaving without saving takes a click
  // on the quit button.
  return (
    <>
      <NotificationBarOutlet isVisible={isFailing} priority="high" theme={NotificationBarTheme.WARNING}>
        <p role="alert">
          <FormattedMessage id="AppSaveFailure.notice" />
        </p>
      </NotificationBarOutlet>
      {/* Not a `ConfirmModal`, whose Escape key would choose to quit. */}
      <BackdropCardModal preventPointerDown isVisible={isQuitting} onClose={() => onAnswer('stay')}>
        <ConfirmModalContent
          headerElement={<FormattedMessage id="AppSaveFailure.quit.title" />}
          mainElement={<FormattedMessage id="AppSaveFailure.quit.text" />}
          declineElement={<FormattedMessage id="AppSaveFailure.quit.accept" />}
          acceptElement={<FormattedMessage id="_.buttons.cancel" />}
          onDecline={() => onAnswer('quit')}
          onAccept={() => onAnswer('stay')}
        />
      </BackdropCardModal>
    </>
  );
}
