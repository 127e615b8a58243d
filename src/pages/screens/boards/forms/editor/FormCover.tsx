/*
 * A click on the cover or the logo opens the browser's file chooser, and the chosen image passes
 * through the cropper before it is uploaded. The URL that the upload returns then goes into the
 * form's draft through `change`, so the draft never holds a local file. Both images share one
 * picker component, each instance with its own file and upload state, so one can be replaced while
 * the other is still uploading.
 */
import { type ChangeEvent, type ReactNode, useRef, useState } from 'react';
import type { MessageId } from '../../../../../i18n/MessageId';
import { useI18n } from '../../../../../i18n/useI18n';
import { captureException } from '../../../../../model/utils/captureException';
import { RequestErrorMessage } from '../../../../data/rest/RequestErrorMessage';
import { useS3UploadManager } from '../../../../data/uploads/AttachmentsContext';
import { BareButton } from '../../../../kit/buttons/BareButton';
import { LoadingSpinnerIcon } from '../../../../kit/placeholders/LoadingSpinnerIcon';
import { errorNotification } from '../../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../../kit/toasts/MiniToastNotificationsContext';
import { type AspectRatio, ImageCropper } from '../cropper/ImageCropper';
import type { BoardFormDraft } from './useBoardFormDraft';
import './FormCover.css';

const COVER_RATIO: AspectRatio = { min: 5, max: 7 };
const LOGO_RATIO: AspectRatio = { fixed: 1 };

interface FormCoverProps extends Pick<BoardFormDraft, 'draft' | 'change'> {
  isDisabled: boolean;
}

/** The form's cover image with its logo. A click on either replaces it. */
export function FormCover({ draft: { name, config }, change, isDisabled }: FormCoverProps) {
  const { formatMessage } = useI18n();
  return (
    <div className="FormCover">
      <ImagePicker
        className="FormCover__cover"
        label="BoardFormEditor.form.addCoverImage"
        url={config.heroImage}
        alt={name || formatMessage('BoardFormEditor.form.addCoverImage')}
        aspectRatio={COVER_RATIO}
        isDisabled={isDisabled}
        onChange={(heroImage) => change({ heroImage })}
      />
      <ImagePicker
        className="FormCover__logo"
        label="BoardFormEditor.form.addLogo"
        url={config.logoImage}
        alt={formatMessage('BoardFormEditor.form.logoAlt')}
        aspectRatio={LOGO_RATIO}
        showCircle
        isDisabled={isDisabled}
        onChange={(logoImage) => change({ logoImage })}
      />
    </div>
  );
}

interface ImagePickerProps {
  className: string;
  label: MessageId;
  /** Empty if there is no image yet. */
  url: string;
  alt: string;
  aspectRatio: AspectRatio;
  showCircle?: boolean;
  isDisabled: boolean;
  onChange: (url: string) => void;
}

/**
 * `aspectRatio` and `showCircle` stay in `cropperProps` and go on to the cropper untouched. The
 * file input is hidden, so the button stands in for it and forwards its click through the ref.
 */
function ImagePicker({
  className,
  label,
  url,
  alt,
  isDisabled,
  onChange,
  ...cropperProps
}: ImagePickerProps) {
  const { formatMessage } = useI18n();
  const uploads = useS3UploadManager();
  const toasts = useMiniToastNotifications();
  const input = useRef<HTMLInputElement>(null);
  // The chosen file while it is being cropped. Null keeps the cropper closed.
  const [file, setFile] = useState<File | null>(null);
  const [isUploading, setIsUploading] = useState(false);

  const pick = ({ target }: ChangeEvent<HTMLInputElement>) => {
    // The file must be read before the value is reset, because the reset also empties the input's
    // file list. If nothing was chosen, `picked` is undefined and the state stays as it is.
    const picked = target.files?.[0];
    // Choosing the same file again must also fire a change event.
    target.value = '';
    // The `accept` attribute is a hint that users can override in the file chooser, so the type is
    // checked here again.
    if (picked?.type.startsWith('image/')) setFile(picked);
  };
  const upload = async (image: File) => {
    setIsUploading(true);
    try {
      // `onChange` runs after the upload has succeeded, so a failed one leaves the former image in
      // the draft. `change` merges the URL into the draft as it is at that moment, which keeps
      // edits made during the upload.
      onChange((await uploads.uploadFile(image, 'card_attachment')).url);
    } catch (error) {
      captureException(error);
      const text = <RequestErrorMessage error={error} fallback="_.errors.unknown.error-occoured" />;
      toasts.set(errorNotification(text));
    } finally {
      setIsUploading(false);
    }
  };
  let content: ReactNode = formatMessage(label);
  // The spinner takes precedence over an existing image, so a replacement in progress is visible.
  // The label remains when there is neither.
  if (isUploading) content = <LoadingSpinnerIcon size="medium" />;
  else if (url) content = <img src={url} alt={alt} />;
  return (
    <>
      <BareButton
        className={className}
        aria-label={formatMessage(label)}
        disabled={isDisabled || isUploading}
        onClick={() => input.current?.click()}
      >
        {content}
      </BareButton>
      <input ref={input} type="file" accept="image/*" hidden onChange={pick} />
      <ImageCropper
        {...cropperProps}
        file={file}
        isOpen={file !== null}
        onClose={() => setFile(null)}
        onCrop={(image) => void upload(image)}
      />
    </>
  );
}
