/*
 * Shows attachments one by one in a modal, with controls for zooming, downloading, closing and
 * turning pages. The current slide is remembered as a file with its last known index, and each
 * render looks that file up again in the latest list. This keeps the same file on screen while the
 * list changes, and a file that has vanished is replaced by a notice until the user moves on.
 * Buttons and arrow keys both turn pages through `moveBy`.
 */
import { ChevronLeft, ChevronRight, ZoomIn, ZoomOut } from 'lucide-react';
import { type CSSProperties, type MouseEvent, useEffect, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { formatFileSize } from '../../../model/utils/formatFileSize';
import { CloseButton } from '../../kit/buttons/CloseButton';
import { IconButton } from '../../kit/buttons/IconButton';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { TimeAgo } from '../../kit/indicators/TimeAgo';
import { BackdropModal } from '../../kit/modals/BackdropModal';
import { useBackdropModalHeaderId } from '../../kit/modals/BackdropModalContext';
import { classNames } from '../../kit/utils/classNames';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../kit/utils/clickIgnore';
import { DownloadLink } from './DownloadLink';
import { FilePanel } from './FilePanel';
import { FileRetry } from './FileRetry';
import { FileView } from './FileView';
import { type AttachedFile, getFileKind, getFileName } from './fileKinds';
import type { ImageViewHandle } from './ImageView';
import './FileAttachmentsGallery.css';

/** A click outside these elements closes the gallery. */
const CONTENT_SELECTOR = 'a, button, img, video, audio, pre, section';

interface GalleryProps {
  fileAttachments: readonly AttachedFile[];
  /**
   * Read only when the gallery mounts. Later changes don't turn the page.
   */
  startingIndex?: number | undefined;
  onClose: () => void;
}

/** A full-window viewer that shows one attachment at a time. */
export function FileAttachmentsGallery({ isVisible, ...props }: GalleryProps & { isVisible: boolean }) {
  return (
    <BackdropModal
      preventPointerDown
      className={CARD_CLICK_IGNORE_CLASSNAME}
      isVisible={isVisible}
      onClose={props.onClose}
    >
      <Gallery {...props} />
    </BackdropModal>
  );
}

/**
 * A component of its own, because the header id comes from the context of the modal around it.
 */
function Gallery({ fileAttachments: files, startingIndex = 0, onClose }: GalleryProps) {
  const { formatMessage, direction } = useI18n();
  const headerId = useBackdropModalHeaderId();
  // Set only while an image view is mounted, so the zoom buttons must allow for null.
  const image = useRef<ImageViewHandle>(null);
  // Holds the file itself, so that its name can still be shown after it has left the list. `step`
  // is the direction of the last turn: 1 for next, -1 for previous, and 0 until the first turn,
  // which leaves out the turning style.
  const [slide, setSlide] = useState({ file: files[startingIndex], index: startingIndex, step: 0 });
  const { file, step } = slide;
  // Another member may add or delete files, this one too. None of that may turn the page.
  const index = files.findIndex(({ id }) => id === file?.id);
  // `slide.index` isn't updated from here on, so it still tells where the deleted file was.
  const isDeleted = index === -1;
  // Setting state during rendering makes React render again at once with the new slide. With files
  // A, B, C and B open at index 1, deleting A moves the slide to index 0. The identity check also
  // picks up a new object for the same file. The condition must be false after the update, or
  // rendering would loop.
  if (!isDeleted && (index !== slide.index || files[index] !== file))
    setSlide({ file: files[index], index, step });
  // A deleted file is no longer in the list, so a single remaining file is enough to move to.
  // Otherwise there must be two.
  const hasOthers = files.length > (isDeleted ? 0 : 1);
  const rightward = direction === 'rtl' ? -1 : 1;

  // Must only be called while `hasOthers` is true, because an empty list would make the remainder
  // NaN.
  const moveBy = (by: 1 | -1) => {
    // The file after a deleted one has taken its place.
    const offset = isDeleted && by === 1 ? 0 : by;
    // Adding the length keeps the remainder from going negative: from index 0 of 3 files, -1 leads
    // to (0 - 1 + 3) % 3 = 2. If B is deleted from A, B, C, next gives (1 + 0 + 2) % 2 = 1, which
    // is C, and previous gives 0, which is A.
    const next = (slide.index + offset + files.length) % files.length;
    setSlide({ file: files[next], index: next, step: by });
  };
  const handleArrowKey = useStableCallback((event: KeyboardEvent) => {
    if ((event.key !== 'ArrowLeft' && event.key !== 'ArrowRight') || !hasOthers) return;
    event.preventDefault();
    // The right arrow means next in left-to-right layouts and previous in right-to-left ones. The
    // left arrow is the reverse.
    moveBy((event.key === 'ArrowRight') === (rightward === 1) ? 1 : -1);
  });
  // Listening on the document lets the keys work without focus inside the gallery.
  useEffect(() => {
    document.addEventListener('keydown', handleArrowKey);
    return () => document.removeEventListener('keydown', handleArrowKey);
  }, [handleArrowKey]);
  const closeOnBackgroundClick = ({ target, currentTarget }: MouseEvent) => {
    // `closest` may find nothing, or an element that surrounds the gallery. `contains` is false
    // for both, so either counts as a click on the background.
    const content = (target as Element).closest(CONTENT_SELECTOR);
    if (!currentTarget.contains(content)) onClose();
  };

  // There is no file if the starting index is outside the list. This return has to stay below the
  // hooks, which must run in every render.
  if (!file) return null;
  // The slide is keyed by file id, so turning the page mounts a new view, and no error or zoom
  // state carries over to the next file. Its side variable is the step times the reading
  // direction: next gives 1 in left-to-right layouts and -1 in right-to-left ones.
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: Escape and the close button do the same.
    // biome-ignore lint/a11y/useKeyWithClickEvents: Escape and the close button do the same.
    <div className="FileAttachmentsGallery u-velmo-dark-theme" onClick={closeOnBackgroundClick}>
      <div className="FileAttachmentsGallery__controls">
        {!isDeleted && getFileKind(file) === 'image' && (
          <>
            <IconButton
              aria-label={formatMessage('FileAttachmentsGallery.zoom-in')}
              onClick={() => image.current?.zoom(1)}
            >
              <ZoomIn aria-hidden />
            </IconButton>
            <IconButton
              aria-label={formatMessage('FileAttachmentsGallery.zoom-out')}
              onClick={() => image.current?.zoom(-1)}
            >
              <ZoomOut aria-hidden />
            </IconButton>
          </>
        )}
        {!isDeleted && <DownloadLink file={file} />}
        <CloseButton data-autofocus onClick={() => onClose()} />
      </div>
      <div
        key={file.id}
        className={classNames(
          'FileAttachmentsGallery__slide',
          step !== 0 && 'FileAttachmentsGallery__slide--isTurned',
        )}
        style={{ '--FileAttachmentsGallery-side': step * rightward } as CSSProperties}
      >
        {isDeleted ? (
          <FilePanel file={file}>
            <p role="alert">{formatMessage('FileAttachmentsGallery.deleted')}</p>
          </FilePanel>
        ) : (
          <FileRetry>
            <FileView file={file} imageRef={image} />
          </FileRetry>
        )}
      </div>
      {hasOthers && (
        <>
          <IconButton
            className="FileAttachmentsGallery__previous"
            aria-label={formatMessage('FileAttachmentsGallery.previous')}
            onClick={() => moveBy(-1)}
          >
            <ChevronLeft className="rtl-mirror-icon" aria-hidden />
          </IconButton>
          <IconButton
            className="FileAttachmentsGallery__next"
            aria-label={formatMessage('FileAttachmentsGallery.next')}
            onClick={() => moveBy(1)}
          >
            <ChevronRight className="rtl-mirror-icon" aria-hidden />
          </IconButton>
        </>
      )}
      <div className="FileAttachmentsGallery__caption" aria-live="polite">
        <h2 id={headerId} className="u-cut" dir="auto" data-private="lipsum">
          {getFileName(file)}
        </h2>
        <p>
          {!!file.creationDate && <TimeAgo date={file.creationDate} showTooltip={false} />}
          {!!file.creationDate && !!file.fileSize && ' • '}
          {!!file.fileSize && <bdi>{formatFileSize(file.fileSize)}</bdi>}
        </p>
      </div>
    </div>
  );
}
