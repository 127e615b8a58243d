import { FormattedMessage } from '../../../i18n/FormattedMessage';
import './AppLoginLastUsed.css';

/** Marks the way in that this device took last. */
export function AppLoginLastUsed() {
  return (
    <span className="AppLoginLastUsed">
      <FormattedMessage id="AppLogin.last-used" />
    </span>
  );
}
