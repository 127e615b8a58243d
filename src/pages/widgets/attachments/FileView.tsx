/*
 * Chooses the viewer for an attachment by its kind. Files that can't be shown get a panel with a
 * download link instead, which also serves as the fallback for images.
 */
import { type Ref, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { DocumentView } from './DocumentView';
import { DownloadLink } from './DownloadLink';
import { FilePanel } from './FilePanel';
import { FileStatus } from './FileStatus';
import { type AttachedFile, getFileKind, getFileName, getSafeFileUrl } from './fileKinds';
import { ImageView, type ImageViewHandle } from './ImageView';
import { MediaPlayer } from './MediaPlayer';
import { OutsideFileView } from './OutsideFileView';
import { TextView } from './TextView';
import './FileView.css';

interface FileViewProps {
  file: AttachedFile;
  imageRef?: Ref<ImageViewHandle> | undefined;
}

/** Displays the file, or offers a download if it can't be displayed. */
export function FileView({ file, imageRef }: FileViewProps) {
  // Set only by the media player. The other viewers receive no error callback from here.
  const [hasFailed, setHasFailed] = useState(false);
  const url = getSafeFileUrl(file);
  const kind = getFileKind(file);
  const name = getFileName(file);
  // Comes before the URL check, so the outside view also handles a file without a usable URL.
  if (kind === 'outside') return <OutsideFileView file={file} />;
  const panel = (
    <FilePanel file={file}>
      {hasFailed && kind === 'video' && (
        <FormattedMessage tagName="p" id="FileAttachmentsGallery.video.error.could-not-play" />
      )}
      <DownloadLink file={file} size="text" />
    </FilePanel>
  );
  // A missing URL or an unsupported kind shows the panel at once. After a playback failure,
  // `FileStatus` first finds out whether the service responds, and shows the panel only if it
  // does.
  if (!url || hasFailed || kind === 'other') {
    return hasFailed ? <FileStatus hasFailed>{panel}</FileStatus> : panel;
  }
  if (kind === 'image') return <ImageView ref={imageRef} name={name} url={url} fallback={panel} />;
  if (kind === 'text') return <TextView url={url} />;
  if (kind === 'html' || kind === 'pdf') return <DocumentView kind={kind} name={name} url={url} />;
  // Only video and audio are left here, which is why `kind` fits the player's prop.
  return (
    <MediaPlayer kind={kind} className="FileView__player" src={url} onError={() => setHasFailed(true)} />
  );
}
