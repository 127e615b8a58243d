/*
 * Wraps `AppLoader` in a container of its own; `OfflineError` and `ServiceFailure` show it while a
 * reload is pending.
 */
import { AppLoader } from '../../kit/placeholders/AppLoader';
import './FullWindowLoader.css';

export function FullWindowLoader() {
  return (
    <div className="FullWindowLoader">
      <AppLoader />
    </div>
  );
}
