import { type ChangeEvent, type DragEvent, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { classNames } from '../../kit/utils/classNames';
import './FileAttachmentsDropzone.css';

interface FileAttachmentsDropzoneProps {
  disabled: boolean;
  onFileDrop: (files: File[]) => void;
}

function consumeEvent(event: DragEvent): void {
  event.preventDefault();
  event.stopPropagation();
}

/** Accepts dropped files and opens the file chooser on click. */
export function FileAttachmentsDropzone({ disabled, onFileDrop }: FileAttachmentsDropzoneProps) {
  const [isEntered, setIsEntered] = useState(false);
  const emitFiles = (files: FileList | null) => {
    if (files?.length) onFileDrop([...files]);
  };
  const handleChange = ({ target }: ChangeEvent<HTMLInputElement>) => {
    emitFiles(target.files);
    // Without the reset, choosing the same file again after a failure would fire no change event.
    target.value = '';
  };
  const dragProps = !disabled && {
    onDragOver: consumeEvent,
    onDragEnter: () => setIsEntered(true),
    onDragLeave: () => setIsEntered(false),
    onDrop(event: DragEvent) {
      consumeEvent(event);
      setIsEntered(false);
      emitFiles(event.dataTransfer.files);
    },
  };
  return (
    <label
      {...dragProps}
      className={classNames(
        'FileAttachmentsDropzone',
        isEntered && 'FileAttachmentsDropzone--DragEnter',
        disabled && 'FileAttachmentsDropzone--disabled',
      )}
    >
      <FormattedMessage
        id={
          isEntered
            ? 'FileAttachmentsDropzone.text.enteredDrag'
            : 'FileAttachmentsDropzone.text.clickDropFile'
        }
      />
      <input
        type="file"
        multiple
        className="FileAttachmentsDropzone__fileUploadButton"
        disabled={disabled}
        onChange={handleChange}
      />
    </label>
  );
}
