import { useEffect, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { connectOneDrivePicker } from '../../data/outsideFiles/connectOneDrivePicker';
import { getOneDriveAccessToken } from '../../data/outsideFiles/getOneDriveAccessToken';
import { useIsAppThemeDark } from '../../kit/hooks/useIsAppThemeDark';
import { FilePickerModal } from './FilePickerModal';
import { OUTSIDE_FILE_STORES } from './OUTSIDE_FILE_STORES';
import { type PickerProps, usePickerTask } from './usePickerTask';

export function OneDriveFilePicker({ onPick, onClose, onError }: PickerProps) {
  const { locale, formatMessage } = useI18n();
  const isDark = useIsAppThemeDark();
  // The frame can be loaded only once, so it keeps the language and the theme that it started with.
  const [look] = useState({ locale, isDark });
  const [token, setToken] = useState<string>();
  const [frame, setFrame] = useState<HTMLIFrameElement | null>(null);

  usePickerTask(async (signal) => setToken(await getOneDriveAccessToken(signal)), onError);

  useEffect(() => {
    if (!token || !frame?.contentWindow) return;
    const controller = new AbortController();
    connectOneDrivePicker(frame.contentWindow, {
      ...look,
      token,
      signal: controller.signal,
      onPick,
      onClose,
    });
    return () => controller.abort();
  }, [frame, token, look, onPick, onClose]);

  return (
    <FilePickerModal store="onedrive" onClose={onClose}>
      {token && (
        <iframe
          ref={setFrame}
          title={formatMessage(OUTSIDE_FILE_STORES.onedrive)}
          sandbox="allow-scripts allow-same-origin allow-forms"
        />
      )}
    </FilePickerModal>
  );
}
