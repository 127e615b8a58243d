import { useEffect, useRef, useState } from 'react';
import { logErrorBound } from '../../../base/logError';
import { getLocalSrcSet } from '../../kit/media/getLocalSrcSet';
import { DocumentView } from './DocumentView';
import { FileIcon } from './FileIcon';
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
  const icon = <FileIcon kind={kind} />;
  if (!url || hasFailed) return icon;
  const mediaProps = { className: 'FilePreview', onError: () => setHasFailed(true) };
  if (kind === 'image') {
    const src = getThumbnailUrl(url, 522, 325);
    return <img {...mediaProps} srcSet={getLocalSrcSet(src)} src={src} alt="" loading="lazy" />;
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
      {kind === 'text' ? (
        <TextView url={url} truncate />
      ) : (
        <DocumentView isThumbnail kind={kind} name={getFileName(file)} url={url} />
      )}
    </div>
  );
}
