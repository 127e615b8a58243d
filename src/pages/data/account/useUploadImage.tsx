/*
 * Takes a chosen file through a size check, cropping and the upload, and then stores the resulting
 * URL in the user's details. Each attempt has its own abort signal, which is checked after each
 * wait, so that nothing is shown or saved once the screen is gone.
 */
import { type ReactNode, useEffect, useId, useRef, useState } from 'react';
import { logError } from '../../../base/logError';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ACCOUNT_FILE_SIZE_LIMIT } from '../../../model/config/limits';
import { formatFileSize } from '../../../model/utils/formatFileSize';
import { isFileTooBig } from '../../../model/utils/isFileTooBig';
import { useAuthUpdateUserDetails } from '../../auth/useAuthUpdateUserDetails';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { RequestErrorMessage } from '../rest/RequestErrorMessage';
import { useS3UploadManager } from '../uploads/AttachmentsContext';
import { cropAppSidebarProfileImageFile } from './cropAppSidebarProfileImageFile';

/** Returns a function that makes a picture the user's profile picture. Leaving the screen aborts the upload. */
export function useUploadImage(): { isUploading: boolean; upload: (file: File) => void } {
  const uploadManager = useS3UploadManager();
  const toasts = useMiniToastNotifications();
  const { isRunning: isSaving, updateUserDetails } = useAuthUpdateUserDetails();
  const [isRunning, setIsRunning] = useState(false);
  const controller = useRef<AbortController>(null);
  // Reads the ref only at unmount, because each attempt replaces the controller.
  useEffect(() => () => controller.current?.abort(), []);

  // Only the last attempt's error is shown, and the next attempt removes it.
  const toastId = useId();
  const showError = (message: ReactNode) => toasts.set({ ...errorNotification(message), id: toastId });

  async function upload(file: File): Promise<void> {
    if (isRunning) return;
    toasts.delete(toastId);
    if (isFileTooBig(file)) {
      const size = formatFileSize(ACCOUNT_FILE_SIZE_LIMIT);
      showError(<FormattedMessage id="AppSidebarProfileImage.tooLarge" values={{ size }} />);
      return;
    }
    setIsRunning(true);
    controller.current = new AbortController();
    const { signal } = controller.current;
    try {
      // A failure to crop becomes null here, so that it gets its own message and doesn't reach the
      // handler for request errors below.
      const picture = await cropAppSidebarProfileImageFile(file).catch((error) => {
        logError(error, 'useUploadImage()', 'info');
        return null;
      });
      // Cropping takes no signal, so it runs to its end even after an abort.
      if (signal.aborted) return;
      if (!picture) {
        showError(<FormattedMessage id="AppSidebarProfileImage.unreadable" />);
        return;
      }
      const { url } = await uploadManager.uploadFile(picture, 'profile_image', signal);
      // This isn't awaited: `isSaving` covers the saving, and a failure there doesn't reach the
      // `catch` below.
      if (!signal.aborted) updateUserDetails({ profilePicture: url });
    } catch (error) {
      // After an abort, a rejection is neither logged nor shown.
      if (signal.aborted) return;
      logError(error, 'useUploadImage()');
      showError(<RequestErrorMessage error={error} />);
    } finally {
      // Also runs after the early returns above, so an unreadable picture doesn't block the next
      // attempt.
      if (!signal.aborted) setIsRunning(false);
    }
  }

  // `isRunning` ends once the URL is known, and `isSaving` continues from there, so the two
  // together span the whole process.
  return { isUploading: isRunning || isSaving, upload: (file) => void upload(file) };
}
