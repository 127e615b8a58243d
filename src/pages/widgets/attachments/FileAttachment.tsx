/*
 * Renders one entry of an attachment list, either an uploaded file or an upload that is still
 * pending or has failed. Both variants work out a name, a detail text and a preview, and hand them
 * to the shared `Tile`, which owns the layout, the open button and the delete button. Hover and
 * mute state live in the uploaded variant and flow down into its preview, so a video plays while
 * the pointer is over the tile.
 */
import { CircleAlert, Trash2, Volume2, VolumeX } from 'lucide-react';
import { type ComponentProps, type ReactNode, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { FileAttachmentUploadStateRecord } from '../../data/uploads/FileAttachmentUploadStateRecord';
import { IconButton } from '../../kit/buttons/IconButton';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import { classNames } from '../../kit/utils/classNames';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { DownloadLink } from './DownloadLink';
import { FileIcon } from './FileIcon';
import { FilePreview } from './FilePreview';
import { type AttachedFile, getFileKind, getFileName } from './fileKinds';
import './FileAttachment.css';

/**
 * Both variants pass these two on to `Tile` untouched.
 */
interface TileProps {
  /** Shows a small preview beside the name instead of a large preview above it. */
  isRow: boolean;
  /** Undefined if the file is read-only. */
  onRemove: (() => void) | undefined;
}

export function FileAttachment({
  file,
  displayThumbnail,
  onClick,
  ...tileProps
}: TileProps & { file: AttachedFile; displayThumbnail: boolean; onClick: () => void }) {
  const { formatDateAs, formatMessage, momentParams } = useI18n();
  // The pointer handlers end up on the whole list item, so moving from the preview to one of the
  // buttons doesn't stop the video.
  const [isHovered, setIsHovered] = useState(false);
  // Starts muted because browsers may refuse to play a video with sound before the user has
  // interacted with the page.
  const [isMuted, setIsMuted] = useState(true);
  return (
    <Tile
      {...tileProps}
      name={getFileName(file)}
      detail={file.creationDate ? formatDateAs(file.creationDate, momentParams.date) : null}
      preview={
        displayThumbnail ? (
          <FilePreview file={file} isSmall={tileProps.isRow} isPlaying={isHovered} isMuted={isMuted} />
        ) : (
          <FileIcon kind={getFileKind(file)} />
        )
      }
      onOpen={onClick}
      onPointerEnter={() => setIsHovered(true)}
      onPointerLeave={() => setIsHovered(false)}
    >
      {displayThumbnail && getFileKind(file) === 'video' && (
        <IconButton
          size="small"
          aria-label={formatMessage(isMuted ? '_.buttons.unmute' : '_.buttons.mute')}
          onClick={() => setIsMuted(!isMuted)}
        >
          {isMuted ? <VolumeX aria-hidden /> : <Volume2 aria-hidden />}
        </IconButton>
      )}
      <DownloadLink file={file} size="small" />
    </Tile>
  );
}

/**
 * Passes no `onOpen`, so the name is plain text and can't be clicked. `progress` counts up to 100
 * while the percent format expects a fraction: 45 becomes 0.45 and is shown as 45%. Once `error`
 * is set, the error title replaces the percentage, an alert icon replaces the spinner, and the
 * tile is no longer busy.
 */
export function FileAttachmentUpload({
  upload,
  ...tileProps
}: TileProps & { upload: FileAttachmentUploadStateRecord }) {
  const { formatMessage, formatNumber } = useI18n();
  return (
    <Tile
      {...tileProps}
      aria-busy={!upload.error}
      name={getFileName({ displayName: upload.originalFileName })}
      detail={
        upload.error
          ? formatMessage('FileAttachmentErrorModal.error.unknown.title')
          : formatNumber(upload.progress / 100, { style: 'percent' })
      }
      preview={upload.error ? <CircleAlert aria-hidden /> : <LoadingSpinnerIcon size="medium" />}
    />
  );
}

/**
 * Extends the props of `li`, so that whatever `Tile` doesn't use itself, such as the pointer
 * handlers and `aria-busy`, reaches the list item.
 */
interface TileContent extends ComponentProps<'li'> {
  name: string;
  /**
   * A creation date, an upload percentage or an error title. Null leaves the line empty.
   */
  detail: string | null;
  preview: ReactNode;
  /**
   * Without it the name is rendered as text instead of a button.
   */
  onOpen?: () => void;
}

/** The children are extra action buttons, rendered before the delete button. */
function Tile({
  name,
  detail,
  preview,
  isRow,
  onOpen,
  onRemove,
  children,
  ...rest
}: TileProps & TileContent) {
  const { formatMessage } = useI18n();
  // Built once, because it is used both inside the open button and on its own.
  const nameText = (
    <span className="FileAttachment__name u-cut" dir="auto" data-private="lipsum">
      {name}
    </span>
  );
  return (
    <li {...rest} className={classNames('FileAttachment', isRow && 'FileAttachment--isRow')}>
      <div className="FileAttachment__preview">{preview}</div>
      <div className="FileAttachment__texts">
        {onOpen ? (
          <button type="button" className="FileAttachment__open" title={name} onClick={onOpen}>
            {nameText}
          </button>
        ) : (
          nameText
        )}
        <span className="FileAttachment__detail u-cut">{detail}</span>
      </div>
      <div className="FileAttachment__actions">
        {children}
        {onRemove && (
          <IconButton
            size="small"
            aria-label={formatMessage('_.buttons.delete-named', { name })}
            onClick={() => {
              // The next file takes this one's place under the pointer.
              ignoreDoubleClick();
              onRemove();
            }}
          >
            <Trash2 aria-hidden />
          </IconButton>
        )}
      </div>
    </li>
  );
}
