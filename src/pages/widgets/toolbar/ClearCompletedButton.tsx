import { Archive } from 'lucide-react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { FloatingToolbarButton } from '../../kit/buttons/tools/FloatingToolbarButton';

export function ClearCompletedButton({ onClick }: { onClick: () => void }) {
  return (
    <FloatingToolbarButton onClick={onClick}>
      <Archive className="u-small-icon" aria-hidden />
      <FormattedMessage id="_.tasks.completeAll" />
    </FloatingToolbarButton>
  );
}
