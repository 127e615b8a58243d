import { type CSSProperties, useState } from 'react';
import type { FileAttachmentUploadStateRecord } from '../../data/uploads/FileAttachmentUploadStateRecord';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { FileAttachment, FileAttachmentUpload } from './FileAttachment';
import type { AttachedFile } from './fileKinds';
import './FileAttachments.css';

const galleryModule = new LazyModule(() => import('./FileAttachmentsGallery'));

interface FileAttachmentsProps {
  fileAttachments: readonly AttachedFile[];
  fileAttachmentUploadStates: readonly FileAttachmentUploadStateRecord[];
  removeAttachment: (id: string) => void;
  abortAttachmentUpload: (fileId: string) => void;
}

/** Lists attached files and pending uploads: a single file as a row, several files as tiles. */
export function FileAttachments({
  fileAttachments,
  fileAttachmentUploadStates: uploads,
  removeAttachment,
  abortAttachmentUpload,
}: FileAttachmentsProps) {
  const [openIndex, setOpenIndex] = useState<number | null>(null);
  if (openIndex !== null && fileAttachments.length === 0) setOpenIndex(null);
  const gallery = useLazyModule(galleryModule, openIndex !== null);
  const count = fileAttachments.length + uploads.length;
  if (count === 0) return null;
  const isRow = count === 1;
  return (
    <>
      <ul
        className="FileAttachments"
        style={{ '--columns-count': isRow ? 1 : count <= 8 ? 2 : 3 } as CSSProperties}
      >
        {fileAttachments.map((file, index) => (
          <FileAttachment
            key={file.id}
            file={file}
            isRow={isRow}
            onClick={() => setOpenIndex(index)}
            onRemove={() => removeAttachment(file.id)}
          />
        ))}
        {uploads.map((upload) => (
          <FileAttachmentUpload
            key={upload.fileId}
            upload={upload}
            isRow={isRow}
            onRemove={() => abortAttachmentUpload(upload.fileId)}
          />
        ))}
      </ul>
      {gallery && (
        <gallery.FileAttachmentsGallery
          fileAttachments={fileAttachments}
          isVisible={openIndex !== null}
          startingIndex={openIndex ?? 0}
          onClose={() => setOpenIndex(null)}
        />
      )}
    </>
  );
}
