import { useEffect, useRef, useState } from 'react';
import { logError, logErrorBound } from '../../../base/logError';
import { getLocalSrcSet } from '../../kit/media/getLocalSrcSet';
import { DocumentView } from './DocumentView';
import { FailedThumbnail } from './FailedThumbnail';
import { FileIcon } from './FileIcon';
import { FileRetry } from './FileRetry';
import { fetchFile } from './fetchFile';
import { type AttachedFile, getFileKind, getFileName, getSafeFileUrl, getThumbnailUrl } from './fileKinds';
import { MediaPlayer } from './MediaPlayer';
import { TextView } from './TextView';
import './FilePreview.css';

interface FilePreviewProps {
  file: AttachedFile;
  /** Small previews show an icon instead of a document or an audio player. */
  isSmall: boolean;
  isPlaying: boolean;
  isMuted: boolean;
}

/** In bytes. Larger files are loaded only when the user opens them. */
const KEPT_SIZE_LIMIT = 10 * 1024 ** 2;

/** Loads a file whose preview doesn't contain it into the browser's cache, so that it also opens offline. */
async function keepFile(url: string, size: number | null): Promise<void> {
  if (size === null || size > KEPT_SIZE_LIMIT) return;
  try {
    await (await fetchFile(url, { priority: 'low' })).arrayBuffer();
  } catch (error) {
    logError(error, 'keepFile()', 'debug');
  }
}

/** A thumbnail of the file, or an icon for its type if no thumbnail can be shown. */
export function FilePreview({ file, isSmall, isPlaying, isMuted }: FilePreviewProps) {
  const [hasFailed, setHasFailed] = useState(false);
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    if (isPlaying) video.current?.play().catch(logErrorBound('FilePreview', 'debug'));
    else video.current?.pause();
  }, [isPlaying]);

  const kind = getFileKind(file);
  const url = getSafeFileUrl(file);
  const { fileSize } = file;
  const isHiddenDocument = isSmall && (kind === 'pdf' || kind === 'html' || kind === 'text');
  useEffect(() => {
    if (url && isHiddenDocument) void keepFile(url, fileSize);
  }, [url, isHiddenDocument, fileSize]);
  const icon = <FileIcon kind={kind} />;
  if (!url) return icon;
  if (hasFailed) return <FailedThumbnail kind={kind} onRetry={() => setHasFailed(false)} />;
  const mediaProps = { className: 'FilePreview', onError: () => setHasFailed(true) };
  if (kind === 'image') {
    const src = getThumbnailUrl(url, 522, 325);
    return (
      <img
        {...mediaProps}
        srcSet={getLocalSrcSet(src)}
        src={src}
        alt=""
        loading="lazy"
        onLoad={() => void keepFile(url, fileSize)}
      />
    );
  }
  if (kind === 'video') {
    return <video {...mediaProps} ref={video} src={url} preload="metadata" loop muted={isMuted} />;
  }
  if (isSmall || kind === 'other' || kind === 'outside') return icon;
  if (kind === 'audio') {
    return (
      <MediaPlayer {...mediaProps} kind="audio" className="FilePreview--audio" preload="metadata" src={url} />
    );
  }
  return (
    <div className="FilePreview FilePreview--document" inert>
      <FileRetry>
        {kind === 'text' ? (
          <TextView url={url} truncate />
        ) : (
          <DocumentView isThumbnail kind={kind} name={getFileName(file)} url={url} />
        )}
      </FileRetry>
    </div>
  );
}
