import { LoadFailure } from '../../data/rest/LoadFailure';
import './ReportEmptyState.css';

/** Shown instead of a report that could not be loaded. */
export function ReportErrorState({ onRetry }: { onRetry: () => void }) {
  return (
    <div className="ReportEmptyState">
      <LoadFailure onRetry={onRetry} />
    </div>
  );
}
