import { ExternalLink } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { openNewWindowUrl } from '../../kit/utils/openNewWindowUrl';
import { OUTSIDE_FILE_STORES } from '../outsideFiles/OUTSIDE_FILE_STORES';
import { DropboxView } from './DropboxView';
import { FilePanel } from './FilePanel';
import { type AttachedFile, getFileName, getSafeFileUrl } from './fileKinds';
import './DocumentView.css';

/** Shows the store's own viewer for a file in a third-party store, or else a link to the file. */
export function OutsideFileView({ file }: { file: AttachedFile }) {
  const { formatMessage } = useI18n();
  const { type } = file;
  const embedUrl =
    (type === 'google_drive' || type === 'box') && getSafeFileUrl({ url: file.embedUrl ?? '' });
  if (embedUrl) {
    // The viewers need their scripts and cookies. The URL is never of our origin, and can't navigate our window.
    const sandbox = 'allow-scripts allow-same-origin allow-popups';
    return <iframe className="DocumentView" title={getFileName(file)} sandbox={sandbox} src={embedUrl} />;
  }
  const url = getSafeFileUrl(file);
  const storeName =
    type &&
    Object.hasOwn(OUTSIDE_FILE_STORES, type) &&
    OUTSIDE_FILE_STORES[type as keyof typeof OUTSIDE_FILE_STORES];
  const panel = (
    <FilePanel file={file}>
      {url && storeName && (
        <button type="button" className={getButtonLook('main')} onClick={() => openNewWindowUrl(url)}>
          <ExternalLink aria-hidden />
          {formatMessage('_.buttons.open-in', { name: formatMessage(storeName) })}
        </button>
      )}
    </FilePanel>
  );
  return url && type === 'dropbox' ? <DropboxView key={url} url={url} fallback={panel} /> : panel;
}
