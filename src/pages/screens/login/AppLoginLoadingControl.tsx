import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import { classNames } from '../../kit/utils/classNames';
import './AppLoginLoadingControl.css';

interface AppLoginLoadingControlProps {
  hidden: boolean;
  /** Covers the form without a delay. */
  isInstant?: boolean;
}

/** Covers the sign-in form while a request is in flight. */
export function AppLoginLoadingControl({ hidden, isInstant = false }: AppLoginLoadingControlProps) {
  return (
    // The live region stays mounted so that screen readers announce the loading text when it appears.
    <div role="status">
      <div
        className={classNames('AppLoginLoadingControl', isInstant && 'AppLoginLoadingControl--isInstant')}
        hidden={hidden}
      >
        <p>
          <LoadingSpinnerIcon size="medium" />
          <FormattedMessage id="AppLoginLoadingControl.loadingText" />
        </p>
      </div>
    </div>
  );
}
