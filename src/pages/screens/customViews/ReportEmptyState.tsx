/*
 * Combines an illustration with a translated message, in a container whose styles the error state
 * of reports uses as well, so changing them affects both.
 */
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { EmptyStateIllustration } from '../../kit/placeholders/EmptyStateIllustration';
import { ListMessage } from '../../kit/placeholders/ListMessage';
import './ReportEmptyState.css';

/** Shown instead of a view that has no cards. */
export function ReportEmptyState() {
  return (
    <div className="ReportEmptyState">
      <ListMessage illustration={<EmptyStateIllustration />}>
        <FormattedMessage id="_.nothingToSee" />
      </ListMessage>
    </div>
  );
}
