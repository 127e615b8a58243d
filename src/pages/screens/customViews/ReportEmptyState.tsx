import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { EmptyStateIllustration } from '../../kit/placeholders/EmptyStateIllustration';
import './ReportEmptyState.css';

/** Shown instead of a view that has no cards. */
export function ReportEmptyState() {
  return (
    <div className="ReportEmptyState">
      <EmptyStateIllustration />
      <p>
        <FormattedMessage id="_.nothingToSee" />
      </p>
    </div>
  );
}
