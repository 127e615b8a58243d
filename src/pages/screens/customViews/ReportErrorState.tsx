import { LoadErrorMessage } from '../../data/rest/LoadErrorMessage';
import { ListMessage } from '../../kit/placeholders/ListMessage';
import './ReportEmptyState.css';

/** Shown instead of a report that could not be loaded. */
export function ReportErrorState({ onRetry }: { onRetry: () => void }) {
  return (
    <div className="ReportEmptyState">
      <ListMessage role="alert" onRetry={onRetry}>
        <LoadErrorMessage />
      </ListMessage>
    </div>
  );
}
