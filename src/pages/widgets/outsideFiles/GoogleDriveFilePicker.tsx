import { useState } from 'react';
import { createPortal } from 'react-dom';
import { useI18n } from '../../../i18n/useI18n';
import { openGoogleDrivePicker } from '../../data/outsideFiles/openGoogleDrivePicker';
import { type PickerProps, usePickerTask } from './usePickerTask';
import './GoogleDriveFilePicker.css';

/** Google draws its picker over the page, so this renders only the notice about who will see the file. */
export function GoogleDriveFilePicker({ onPick, onClose, onError }: PickerProps) {
  const { locale, formatMessage } = useI18n();
  const [isShown, setIsShown] = useState(false);
  usePickerTask(async (signal) => {
    const files = await openGoogleDrivePicker({ locale, signal, onPickerMounted: () => setIsShown(true) });
    for (const file of files) onPick(file);
    onClose();
  }, onError);
  if (!isShown) return null;
  return createPortal(
    <p className="GoogleDriveFilePicker" role="status">
      {formatMessage('AddCardContentButton.consent.body')}
    </p>,
    document.body,
  );
}
