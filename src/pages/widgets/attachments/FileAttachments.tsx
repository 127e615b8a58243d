/*
 * Shows uploaded files followed by pending uploads in one list, and connects each entry to opening
 * and removal. Opening leads to the gallery or, for OneDrive files, to a new window. Removing an
 * uploaded file first goes through a confirmation dialog, whereas an upload is aborted at once.
 */
import { type CSSProperties, useState } from 'react';
import { EMPTY } from '../../../base/EMPTY';
import { useI18n } from '../../../i18n/useI18n';
import type { FileAttachmentUploadStateRecord } from '../../data/uploads/FileAttachmentUploadStateRecord';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import { openNewWindowUrl } from '../../kit/utils/openNewWindowUrl';
import { FileAttachment, FileAttachmentUpload } from './FileAttachment';
import { type AttachedFile, getFileName, getSafeFileUrl } from './fileKinds';
import { useFileGallery } from './useFileGallery';
import './FileAttachments.css';

interface FileAttachmentsProps {
  fileAttachments: readonly AttachedFile[];
  fileAttachmentUploadStates?: readonly FileAttachmentUploadStateRecord[] | undefined;
  /** Undefined if the files are read-only. */
  removeAttachment?: ((id: string) => void) | undefined;
  /**
   * Undefined leaves the uploads without a delete button.
   */
  abortAttachmentUpload?: ((fileId: string) => void) | undefined;
  alwaysAsRows?: boolean | undefined;
  /** If false, every file shows an icon, and nothing is downloaded until one is opened. */
  displayThumbnail?: boolean | undefined;
}

/** Lists attached files and pending uploads: a single file as a row, several files as tiles. */
export function FileAttachments({
  fileAttachments,
  fileAttachmentUploadStates: uploads = EMPTY,
  removeAttachment,
  abortAttachmentUpload,
  alwaysAsRows = false,
  displayThumbnail = true,
}: FileAttachmentsProps) {
  const { formatMessage } = useI18n();
  // Gets the same array that is rendered below, so an index in the list is also the index in the
  // gallery.
  const gallery = useFileGallery(fileAttachments);
  /** The file that the user has asked to delete. It is gone for everybody, and can't be restored. */
  const [unwanted, setUnwanted] = useState<AttachedFile | null>(null);
  // Kept apart from `unwanted`, so that closing the dialog only hides it. The dialog stays mounted
  // and keeps its file name instead of losing it at the moment it closes.
  const [isConfirming, setIsConfirming] = useState(false);
  const confirmRemoval = (file: AttachedFile) => {
    setUnwanted(file);
    setIsConfirming(true);
  };
  // Uploads count too: one file and one pending upload make 2, so both become tiles unless
  // `alwaysAsRows` is set. The count also sets the columns: 1 entry gets one column, 2 to 8 get
  // two, and 9 or more get three.
  const count = fileAttachments.length + uploads.length;
  const isRow = alwaysAsRows || count === 1;
  const open = (file: AttachedFile, index: number) => {
    // OneDrive doesn't allow its pages to be embedded.
    const url = file.type === 'onedrive' && getSafeFileUrl(file);
    // A OneDrive file without a usable URL goes to the gallery like the other files.
    if (url) openNewWindowUrl(url);
    else gallery.open(index);
  };
  // The gallery and the dialog stand outside the list's condition, so they stay mounted when the
  // last file is removed and the list disappears.
  return (
    <>
      {count > 0 && (
        <ul
          className="FileAttachments"
          style={{ '--columns-count': count === 1 ? 1 : count <= 8 ? 2 : 3 } as CSSProperties}
        >
          {fileAttachments.map((file, index) => (
            <FileAttachment
              key={file.id}
              file={file}
              isRow={isRow}
              displayThumbnail={displayThumbnail}
              onClick={() => open(file, index)}
              onRemove={removeAttachment && (() => confirmRemoval(file))}
            />
          ))}
          {uploads.map((upload) => (
            <FileAttachmentUpload
              key={upload.fileId}
              upload={upload}
              isRow={isRow}
              onRemove={abortAttachmentUpload && (() => abortAttachmentUpload(upload.fileId))}
            />
          ))}
        </ul>
      )}
      {gallery.element}
      {unwanted && (
        <ConfirmModal
          isVisible={isConfirming}
          headerElement={formatMessage('_.confirm-dialog.are-you-sure')}
          mainElement={<bdi data-private="lipsum">{getFileName(unwanted)}</bdi>}
          declineElement={formatMessage('_.buttons.cancel')}
          acceptElement={formatMessage('_.buttons.delete')}
          onDecline={() => setIsConfirming(false)}
          onAccept={() => {
            setIsConfirming(false);
            // The id comes from the file remembered when the user asked, so changes to the list in
            // the meantime can't redirect the deletion to another file.
            removeAttachment?.(unwanted.id);
          }}
        />
      )}
    </>
  );
}
