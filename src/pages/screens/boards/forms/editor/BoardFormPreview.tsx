import { useI18n } from '../../../../../i18n/useI18n';
import { getBoardFormLink } from '../../../../data/forms/useBoardForms';
import './BoardFormPreview.css';

/** The public page of a saved form. The sandbox keeps it from running scripts and from sending answers. */
export function BoardFormPreview({ formId }: { formId: string }) {
  return (
    <iframe
      className="BoardFormPreview"
      title={useI18n().formatMessage('BoardFormEditor.preview.title')}
      src={`${getBoardFormLink(encodeURIComponent(formId))}&preview=1`}
      sandbox=""
    />
  );
}
