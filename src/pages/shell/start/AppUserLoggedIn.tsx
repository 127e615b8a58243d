import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useAuth } from '../../auth/useAuth';
import { ButtonRounded } from '../../kit/menus/ButtonRounded';
import './AppUserLoggedIn.css';

/** The frame of everything that a signed-in user sees. */
export function AppUserLoggedIn() {
  const { userDetails, isPending, logout } = useAuth();
  return (
    <div className="AppUserLoggedIn">
      <p dir="auto" data-private="lipsum">
        {userDetails?.name || userDetails?.email}
      </p>
      <ButtonRounded theme="secondary" isLoading={isPending} onClick={logout}>
        <FormattedMessage id="SettingsMenuProfileTab.nav.signOut" />
      </ButtonRounded>
    </div>
  );
}
