import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { LoadErrorMessage } from '../../data/rest/LoadErrorMessage';
import { ConfirmDialogButton } from '../../kit/buttons/ConfirmDialogButton';
import './ReportEmptyState.css';

/** Shown instead of a report that could not be loaded. */
export function ReportErrorState({ onRetry }: { onRetry: () => void }) {
  return (
    <div className="ReportEmptyState">
      <p role="alert">
        <LoadErrorMessage />
      </p>
      <ConfirmDialogButton size="medium" onClick={onRetry}>
        <FormattedMessage id="_.buttons.retry" />
      </ConfirmDialogButton>
    </div>
  );
}
