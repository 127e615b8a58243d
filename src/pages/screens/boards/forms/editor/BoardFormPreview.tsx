import { useI18n } from '../../../../../i18n/useI18n';
import { getBoardFormLink } from '../../../../data/forms/useBoardForms';
import { useBackdropModalHeaderId } from '../../../../kit/modals/BackdropModalContext';
import './BoardFormPreview.css';

/** The public page of a saved form. The sandbox keeps it from running scripts and from sending answers. */
export function BoardFormPreview({ formId }: { formId: string }) {
  const title = useI18n().formatMessage('BoardFormEditor.preview.title');
  return (
    <>
      <h2 id={useBackdropModalHeaderId()} className="u-visually-hidden">
        {title}
      </h2>
      <iframe
        className="BoardFormPreview"
        title={title}
        src={`${getBoardFormLink(encodeURIComponent(formId))}&preview=1`}
        sandbox=""
      />
    </>
  );
}
