import { Download } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import { classNames } from '../../kit/utils/classNames';
import { type AttachedFile, getSafeFileUrl } from './fileKinds';
import './DownloadLink.css';

interface DownloadLinkProps {
  file: AttachedFile;
  /** "text" also shows the word. */
  size?: 'default' | 'small' | 'text';
}

/** Hands the file to the system's browser, which saves it under the name that the service gives. */
export function DownloadLink({ file, size = 'default' }: DownloadLinkProps) {
  const text = useI18n().formatMessage('FileAttachmentsGallery.video.download');
  const url = getSafeFileUrl(file);
  if (!url) return null;
  return (
    <a
      className={classNames('DownloadLink', `DownloadLink--${size}`)}
      href={url}
      target="_blank"
      rel="noopener noreferrer"
      draggable={false}
      aria-label={`${text} ${file.displayName}`}
    >
      <Download aria-hidden />
      {size === 'text' && text}
    </a>
  );
}
