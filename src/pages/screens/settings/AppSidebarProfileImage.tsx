/*
 * Wraps the picture passed as `children` in a label with a file input, so that a click on the
 * picture opens the file chooser. A chosen or dropped file goes to the upload hook, whose
 * `isUploading` disables the input and replaces the camera with a spinner.
 */
import { Camera } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useUploadImage } from '../../data/account/useUploadImage';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import './AppSidebarProfileImage.css';

/** Lets the user choose or drop a new profile picture on the current one. */
export function AppSidebarProfileImage({ children }: { children: ReactNode }) {
  const { formatMessage } = useI18n();
  const { isUploading, upload } = useUploadImage();
  // Cleared on a drop as well as on leaving, because a drop ends the drag without a `dragleave`
  // event and the highlight would stay.
  const [isDropTarget, setIsDropTarget] = useState(false);
  return (
    <label
      className="AppSidebarProfileImage"
      data-busy={isUploading || undefined}
      data-drop={isDropTarget || undefined}
    >
      {children}
      <span className="AppSidebarProfileImage__icon" aria-hidden>
        {isUploading ? <LoadingSpinnerIcon /> : <Camera className="u-small-icon" />}
      </span>
      <input
        type="file"
        accept="image/png, image/jpeg"
        aria-label={formatMessage('AppSidebarProfileImage.upload')}
        disabled={isUploading}
        onDragEnter={() => setIsDropTarget(true)}
        onDragLeave={() => setIsDropTarget(false)}
        onDrop={() => setIsDropTarget(false)}
        onChange={({ currentTarget }) => {
          // Without a chosen file, `file` is undefined and nothing is uploaded.
          const [file] = currentTarget.files ?? [];
          if (file) upload(file);
          // Otherwise choosing the same file again would not be a change.
          currentTarget.value = '';
        }}
      />
    </label>
  );
}
