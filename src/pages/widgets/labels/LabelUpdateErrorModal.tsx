import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { NoticeModal } from '../../kit/modals/NoticeModal';

/** Explains that a label was not saved because another label has the same name and colour. */
export function LabelUpdateErrorModal({ isVisible, onClose }: { isVisible: boolean; onClose: () => void }) {
  return (
    <NoticeModal
      isVisible={isVisible}
      headerElement={<FormattedMessage id="LabelUpdateErrorModal.errors.existSameLabel.title" />}
      mainElement={<FormattedMessage id="LabelUpdateErrorModal.errors.existSameLabel.text" />}
      acceptElement={<FormattedMessage id="_.buttons.dismiss" />}
      onClose={onClose}
    />
  );
}
