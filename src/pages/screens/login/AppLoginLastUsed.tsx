import { FormattedMessage } from '../../../i18n/FormattedMessage';
import './AppLoginLastUsed.css';

/** Marks the sign-in method that was last used on this device. */
export function AppLoginLastUsed() {
  return (
    <span className="AppLoginLastUsed">
      <FormattedMessage id="AppLogin.last-used" />
    </span>
  );
}
