/*
 * Lays out the sign-in methods in one of two arrangements, chosen by the installer of the
 * platform, and reports the choice to the caller. A provider button calls `onProviderClick`, while
 * the email path runs through `AppLoginEmailChecker` and ends in `onEmailChecked`. The result of a
 * provider sign-in returns as `status` and is shown under the buttons. The one piece of local
 * state is the provider clicked last, which the error message needs as its subject.
 */
import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { AuthStatusCode } from '../../../../model/enums/AuthStatusCode';
import { PlatformInstaller } from '../../../../model/enums/PlatformInstaller';
import { PlatformConfig } from '../../../../model/PlatformConfig';
import { AppLoginButton } from '../AppLoginButton';
import { AppLoginError } from '../AppLoginError';
import { type AuthErrorMessages, getAuthErrorMessageId } from '../getAuthErrorMessageId';
import { AppLoginEmailChecker, type CheckedEmail } from './AppLoginEmailChecker';
import { AppLoginMainTabTerms } from './AppLoginMainTabTerms';
import './AppLoginMainTab.css';

export type LoginProvider = 'google' | 'facebook' | 'apple';

/**
 * `satisfies` checks that each provider has a valid message while keeping the literal types. A
 * provider added to `LoginProvider` without a title here doesn't compile.
 */
const TITLES = {
  google: '_.auth.buttons.googleLogin.title',
  facebook: 'AppLoginMainTab.buttons.facebookLogin.title',
  apple: 'AppLoginMainTab.buttons.appleLogin.title',
} as const satisfies Record<LoginProvider, MessageId>;

const ERRORS: AuthErrorMessages = {
  [AuthStatusCode.THIRD_PARTY_ERROR]: '_.not-available',
  [AuthStatusCode.USER_ALREADY_EXIST]: '_.auth.errors.passwordAccount',
};

interface AppLoginMainTabProps {
  email: string;
  onEmailChange: (email: string) => void;
  onEmailChecked: (checked: CheckedEmail) => void;
  onProviderClick: (provider: LoginProvider) => void;
  /**
   * Compared with the provider names and with 'email'. Null or an unknown value marks no method.
   */
  lastUsed: string | null;
  status: AuthStatusCode;
  isLoading: boolean;
}

/** The first step, where the user chooses a sign-in method. */
export function AppLoginMainTab({
  email,
  onEmailChange,
  onEmailChecked,
  onProviderClick,
  lastUsed,
  status,
  isLoading,
}: AppLoginMainTabProps) {
  const { formatMessage } = useI18n();
  // Names the provider in the error message, because `status` alone doesn't tell which one failed.
  // The initial 'google' stands until the first click on a provider.
  const [provider, setProvider] = useState<LoginProvider>('google');
  const isMacStore = PlatformConfig.installer === PlatformInstaller.MAC_STORE;

  // Builds the props that the button variants share, so `type` and `subtitle` are all that differ
  // at the call sites. The last-used mark is switched off for the Mac store layout, here and in
  // `emailStep`.
  const propsOf = (login: LoginProvider) => ({
    login,
    title: formatMessage(TITLES[login]),
    lastUsed: !isMacStore && lastUsed === login,
    onClick: () => {
      setProvider(login);
      onProviderClick(login);
    },
  });
  // Made once and placed in either layout: first in the Mac store one, and after the Google button
  // in the other.
  const emailStep = (
    <AppLoginEmailChecker
      email={email}
      onEmailChange={onEmailChange}
      onEmailChecked={onEmailChecked}
      // Focus the field again when the user returns from a later step.
      autoFocus={isMacStore || email !== ''}
      lastUsed={!isMacStore && lastUsed === 'email'}
    />
  );

  return (
    <div className="AppLoginMainTab">
      {isMacStore ? (
        <>
          {emailStep}
          <AppLoginButton type="appStore" {...propsOf('google')} />
          <AppLoginButton type="appStore" {...propsOf('facebook')} />
          <AppLoginButton type="appStore" {...propsOf('apple')} />
        </>
      ) : (
        <>
          <AppLoginButton
            type="full"
            subtitle={formatMessage('_.auth.buttons.googleLogin.subtitle')}
            {...propsOf('google')}
          />
          {emailStep}
          <p className="AppLoginMainTab__or">
            <FormattedMessage id="AppLoginMainTab.texts.or" />
          </p>
          <div className="AppLoginMainTab__simple">
            <AppLoginButton type="simple" {...propsOf('facebook')} />
          </div>
        </>
      )}
      <div className="AppLoginMainTab__message">
        {!isLoading && (
          <AppLoginError
            subject={formatMessage(TITLES[provider])}
            id={getAuthErrorMessageId(status, ERRORS)}
          />
        )}
      </div>
      <AppLoginMainTabTerms />
    </div>
  );
}
