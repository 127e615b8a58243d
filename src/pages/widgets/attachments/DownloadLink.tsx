import { Download } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import { classNames } from '../../kit/utils/classNames';
import { type AttachedFile, getFileName, getSafeFileUrl } from './fileKinds';
import './DownloadLink.css';

interface DownloadLinkProps {
  file: AttachedFile;
  /** "text" shows a label next to the icon. */
  size?: 'default' | 'small' | 'text';
}

/** Opens the file's URL in the system browser, which saves it under the name sent by the service. */
export function DownloadLink({ file, size = 'default' }: DownloadLinkProps) {
  const { formatMessage } = useI18n();
  const url = getSafeFileUrl(file);
  if (!url) return null;
  return (
    <a
      className={classNames('DownloadLink', `DownloadLink--${size}`)}
      href={url}
      target="_blank"
      rel="noopener noreferrer"
      draggable={false}
      aria-label={formatMessage('_.buttons.download-named', { name: getFileName(file) })}
    >
      <Download aria-hidden />
      {size === 'text' && formatMessage('FileAttachmentsGallery.video.download')}
    </a>
  );
}
