import { useI18n } from '../../../../../i18n/useI18n';
import { getBoardFormLink } from '../../../../data/forms/useBoardForms';
import { CloseButton } from '../../../../kit/buttons/CloseButton';
import { useBackdropModalClose, useBackdropModalHeaderId } from '../../../../kit/modals/BackdropModalContext';
import './BoardFormPreview.css';

/** The public page of a saved form. The sandbox keeps it from running scripts and from sending answers. */
export function BoardFormPreview({ formId }: { formId: string }) {
  const title = useI18n().formatMessage('BoardFormEditor.preview.title');
  const close = useBackdropModalClose();
  return (
    <div className="BoardFormPreview">
      <h2 id={useBackdropModalHeaderId()} className="u-visually-hidden">
        {title}
      </h2>
      {/* The page inside the frame receives all keys while it has the focus, Escape included. */}
      {close && <CloseButton className="BoardFormPreview__close" onClick={close} />}
      <iframe
        className="BoardFormPreview__page"
        title={title}
        src={`${getBoardFormLink(encodeURIComponent(formId))}&preview=1`}
        sandbox=""
      />
    </div>
  );
}
