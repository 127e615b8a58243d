import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import './AppLoginLoadingControl.css';

/** Covers the sign-in form while a request is in flight. */
export function AppLoginLoadingControl({ hidden }: { hidden: boolean }) {
  return (
    // The live region stays mounted so that screen readers announce the loading text when it appears.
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
