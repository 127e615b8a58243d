import { Delayed } from './Delayed';
import { LoadingSpinnerIcon } from './LoadingSpinnerIcon';
import './ViewLoader.css';

/** Stands in for a view whose code is loading. On most computers that is over before the spinner would appear. */
export function ViewLoader() {
  return (
    <Delayed>
      <div className="ViewLoader">
        <LoadingSpinnerIcon size="medium" />
      </div>
    </Delayed>
  );
}
