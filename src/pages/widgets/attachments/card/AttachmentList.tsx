/*
 * Shows attachments as a row of small buttons that fits a given width, followed by an optional
 * extra element. A click opens the gallery at the position of that file. Each thumbnail decides
 * for itself between a picture, an icon for the kind of file and a placeholder for a failed
 * picture.
 */
import { type ReactNode, useState } from 'react';
import { IndicatorTray } from '../../../kit/indicators/IndicatorTray';
import { getLocalSrcSet } from '../../../kit/media/getLocalSrcSet';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../../kit/utils/clickIgnore';
import { FailedThumbnail } from '../FailedThumbnail';
import { FileIcon } from '../FileIcon';
import { type AttachedFile, getFileKind, getFileName, getSafeFileUrl, getThumbnailUrl } from '../fileKinds';
import { useFileGallery } from '../useFileGallery';
import './AttachmentList.css';

/** In pixels. */
const THUMBNAIL_SIZE = 24;

interface AttachmentListProps {
  fileAttachments: readonly AttachedFile[];
  lastChild?: ReactNode;
  /** In pixels. */
  width: number;
}

/** A line of small thumbnails, each of which opens the gallery. */
export function AttachmentList({ fileAttachments, lastChild, width }: AttachmentListProps) {
  // The gallery gets the same array as the buttons below, so an index means the same file in both.
  const gallery = useFileGallery(fileAttachments);
  return (
    <>
      <IndicatorTray className="AttachmentList" width={width} btnClassName={CARD_CLICK_IGNORE_CLASSNAME}>
        {fileAttachments.map((file, index) => (
          <IndicatorTray.Item key={file.id} width={THUMBNAIL_SIZE}>
            <button
              type="button"
              className={`AttachmentList__item ${CARD_CLICK_IGNORE_CLASSNAME}`}
              aria-label={getFileName(file)}
              onClick={() => gallery.open(index)}
            >
              <Thumbnail file={file} />
            </button>
          </IndicatorTray.Item>
        ))}
        {lastChild && <IndicatorTray.Item width={THUMBNAIL_SIZE}>{lastChild}</IndicatorTray.Item>}
      </IndicatorTray>
      {gallery.element}
    </>
  );
}

/**
 * Only images with a usable URL are loaded, and everything else gets an icon. The failure is kept
 * per file, so one broken picture leaves the others alone.
 */
function Thumbnail({ file }: { file: AttachedFile }) {
  const [hasFailed, setHasFailed] = useState(false);
  const url = getSafeFileUrl(file);
  const kind = getFileKind(file);
  if (!url || kind !== 'image') return <FileIcon kind={kind} />;
  // A retry clears the failure, which mounts a new `img` element and so loads the picture again.
  // If that fails too, the placeholder returns.
  if (hasFailed) return <FailedThumbnail kind={kind} onRetry={() => setHasFailed(false)} />;
  // The thumbnail's URL is requested for 24 by 24 pixels instead of using the file's own URL.
  const src = getThumbnailUrl(url, THUMBNAIL_SIZE, THUMBNAIL_SIZE);
  return (
    <img srcSet={getLocalSrcSet(src)} src={src} alt="" loading="lazy" onError={() => setHasFailed(true)} />
  );
}
