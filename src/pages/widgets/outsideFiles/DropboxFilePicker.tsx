import { useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { openDropboxChooser } from '../../data/outsideFiles/openDropboxChooser';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import { OUTSIDE_FILE_STORES } from './OUTSIDE_FILE_STORES';
import type { PickerProps } from './usePickerTask';

/** Dropbox's chooser is a window of its own, so the notice about who will see the file comes before it. */
export function DropboxFilePicker({ onPick, onClose, onError }: PickerProps) {
  const { formatMessage } = useI18n();
  const [isAccepted, setIsAccepted] = useState(false);
  const choose = async () => {
    try {
      for (const file of await openDropboxChooser()) onPick(file);
      onClose();
    } catch (error) {
      onError(error);
    }
  };
  return (
    <ConfirmModal
      isVisible={!isAccepted}
      headerElement={formatMessage(OUTSIDE_FILE_STORES.dropbox)}
      mainElement={formatMessage('AddCardContentButton.consent.body')}
      acceptElement={formatMessage('_.buttons.continue')}
      declineElement={formatMessage('_.buttons.cancel')}
      onDecline={onClose}
      onAccept={() => {
        setIsAccepted(true);
        void choose();
      }}
    />
  );
}
