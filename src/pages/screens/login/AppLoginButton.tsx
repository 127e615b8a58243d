import { BareButton } from '../../kit/buttons/BareButton';
import { ProviderIcon } from '../../kit/icons/ProviderIcon';
import { classNames } from '../../kit/utils/classNames';
import { AppLoginLastUsed } from './AppLoginLastUsed';
import './AppLoginButton.css';

interface AppLoginButtonProps {
  login: 'google' | 'facebook' | 'apple';
  /** "simple" shows only the icon; "appStore" has the same height as the text fields. */
  type: 'simple' | 'full' | 'appStore';
  title: string;
  subtitle?: string | undefined;
  lastUsed?: boolean | undefined;
  onClick: () => void;
}

/** A button for signing in with a third-party account. */
export function AppLoginButton({
  login,
  type,
  title,
  subtitle,
  lastUsed = false,
  onClick,
}: AppLoginButtonProps) {
  const isSimple = type === 'simple';
  return (
    <BareButton
      className={classNames(
        'AppLoginButton',
        `AppLoginButton--${type}`,
        `AppLoginButton--${login}`,
        lastUsed && 'AppLoginButton--lastUsed',
      )}
      title={isSimple ? title : undefined}
      aria-label={isSimple ? title : undefined}
      onClick={onClick}
    >
      <ProviderIcon provider={login} />
      {!isSimple && (
        <span className="AppLoginButton__text">
          <b>{title}</b>
          {subtitle && <small>{subtitle}</small>}
        </span>
      )}
      {lastUsed && <AppLoginLastUsed />}
    </BareButton>
  );
}
