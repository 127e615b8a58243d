import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import './AppLoginLoadingControl.css';

/** Covers the sign-in side while an answer is awaited. */
export function AppLoginLoadingControl({ hidden }: { hidden: boolean }) {
  return (
    // What appears inside is announced.
    <div role="status">
      <div className="AppLoginLoadingControl" hidden={hidden}>
        <p>
          <LoadingSpinnerIcon size="medium" />
          <FormattedMessage id="AppLoginLoadingControl.loadingText" />
        </p>
      </div>
    </div>
  );
}
