import { type ChangeEvent, type DragEvent, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { classNames } from '../../kit/utils/classNames';
import './FileAttachmentsDropzone.css';

interface FileAttachmentsDropzoneProps {
  disabled: boolean;
  onFileDrop: (files: File[]) => void;
}

function take(event: DragEvent): void {
  event.preventDefault();
  event.stopPropagation();
}

/** Takes files that are dropped on it, or chosen after a click. */
export function FileAttachmentsDropzone({ disabled, onFileDrop }: FileAttachmentsDropzoneProps) {
  const [isEntered, setIsEntered] = useState(false);
  const hand = (files: FileList | null) => {
    if (files?.length) onFileDrop([...files]);
  };
  const choose = ({ target }: ChangeEvent<HTMLInputElement>) => {
    hand(target.files);
    // Else the same file could not be chosen again after a failure.
    target.value = '';
  };
  const dragProps = !disabled && {
    onDragOver: take,
    onDragEnter: () => setIsEntered(true),
    onDragLeave: () => setIsEntered(false),
    onDrop(event: DragEvent) {
      take(event);
      setIsEntered(false);
      hand(event.dataTransfer.files);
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
        onChange={choose}
      />
    </label>
  );
}
