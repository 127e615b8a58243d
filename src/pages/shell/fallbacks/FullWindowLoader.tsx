import { AppLoader } from '../../kit/placeholders/AppLoader';
import './FullWindowLoader.css';

/** Stands until the first screen does. */
export function FullWindowLoader() {
  return (
    <div className="FullWindowLoader">
      <AppLoader />
    </div>
  );
}
