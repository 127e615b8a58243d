import { Download } from 'lucide-react';
import { useState } from 'react';
import { logError } from '../../../base/logError';
import { useI18n } from '../../../i18n/useI18n';
import { createHttpError } from '../../data/rest/createHttpError';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { classNames } from '../../kit/utils/classNames';
import { downloadFile } from '../../kit/utils/downloadFile';
import { fetchFile } from './fetchFile';
import { type AttachedFile, getFileKind, getFileName, getSafeFileUrl } from './fileKinds';
import './DownloadLink.css';

interface DownloadLinkProps {
  file: AttachedFile;
  /** "text" shows a label next to the icon. */
  size?: 'default' | 'small' | 'text';
}

/** Saves an uploaded file. One in a third-party store opens in the system's browser, where the user can save it. */
export function DownloadLink({ file, size = 'default' }: DownloadLinkProps) {
  const { formatMessage } = useI18n();
  const { isLoading, download } = useDownload();
  const url = getSafeFileUrl(file);
  if (!url) return null;
  const name = getFileName(file);
  const props = {
    className: classNames('DownloadLink', `DownloadLink--${size}`),
    'aria-label': formatMessage('_.buttons.download-named', { name }),
  };
  const label = size === 'text' && formatMessage('FileAttachmentsGallery.video.download');
  if (getFileKind(file) === 'outside') {
    return (
      <a {...props} href={url} target="_blank" rel="noopener noreferrer" draggable={false}>
        <Download aria-hidden />
        {label}
      </a>
    );
  }
  return (
    <button {...props} type="button" aria-busy={isLoading} onClick={() => void download(url, name)}>
      {isLoading ? <LoadingSpinnerIcon /> : <Download aria-hidden />}
      {label}
    </button>
  );
}

/**
 * Loads the file first, because the browser opens a picture, text or PDF of another origin instead of saving it. The
 * download goes on if the user closes the file's view.
 */
function useDownload() {
  const toasts = useMiniToastNotifications();
  const [isLoading, setIsLoading] = useState(false);
  const download = async (url: string, name: string): Promise<void> => {
    if (isLoading) return;
    setIsLoading(true);
    try {
      const response = await fetchFile(url);
      if (!response.ok) throw await createHttpError(response);
      downloadFile(await response.blob(), name);
    } catch (error) {
      logError(error, 'DownloadLink', 'info');
      toasts.set(errorNotification(<RequestErrorMessage error={error} />));
    }
    setIsLoading(false);
  };
  return { isLoading, download };
}
