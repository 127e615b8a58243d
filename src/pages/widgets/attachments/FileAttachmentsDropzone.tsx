import { type ChangeEvent, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { classNames } from '../../kit/utils/classNames';
import { useDroppedFiles } from './useDroppedFiles';
import './FileAttachmentsDropzone.css';

interface FileAttachmentsDropzoneProps {
  disabled: boolean;
  onFileDrop: (files: File[]) => void;
}

/** Opens the file chooser on click, and takes the files that are dropped anywhere on the page. */
export function FileAttachmentsDropzone({ disabled, onFileDrop }: FileAttachmentsDropzoneProps) {
  const [isEntered, setIsEntered] = useState(false);
  useDroppedFiles({ isEnabled: !disabled, onFiles: onFileDrop, onDragOverChange: setIsEntered });
  const handleChange = ({ target }: ChangeEvent<HTMLInputElement>) => {
    if (target.files?.length) onFileDrop([...target.files]);
    // Without the reset, choosing the same file again after a failure would fire no change event.
    target.value = '';
  };
  return (
    <label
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
