/*
 * Runs the whole login flow: it owns the draft of typed values, the step history and the calls to
 * the auth service, while the step components only display values and report events. A checked
 * email leads to `existingUser` or `newUser`, and both can lead to `code`, where the password and
 * the code are sent together. Results are read in two ways: the returned status moves the flow on,
 * and the shared `status` from `useAuth` feeds the error messages. Since that status is common to
 * all steps, it is reset when a step is left for another sign-in path.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { AuthStatusCode } from '../../../../model/enums/AuthStatusCode';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useAuth } from '../../../auth/useAuth';
import { useEmailRegistrationCaptcha } from '../../../auth/useEmailRegistrationCaptcha';
import { TabsReplacerContainer } from '../../../kit/navigation/TabsReplacerContainer';
import { TabsTab } from '../../../kit/navigation/TabsTab';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { AppLoginLoadingControl } from '../AppLoginLoadingControl';
import { useLastUsedLoginOption } from '../useLastUsedLoginOption';
import type { CheckedEmail } from './AppLoginEmailChecker';
import { AppLoginExistingUser } from './AppLoginExistingUser';
import { AppLoginForgotPassword } from './AppLoginForgotPassword';
import { AppLoginMainTab, type LoginProvider } from './AppLoginMainTab';
import { AppLoginNewUser } from './AppLoginNewUser';
import { AppLoginTabHeader } from './AppLoginTabHeader';
import { AppLoginTwoFactorCodeTab } from './AppLoginTwoFactorCodeTab';
import { type LoginStep, useLoginSteps } from './useLoginSteps';
import './AppLoginTabs.css';

/**
 * `main` has no entry, so `renderTab` draws no header for it, and with that no back button.
 */
const TITLES: Partial<Record<LoginStep, MessageId>> = {
  existingUser: 'AppLogin.tab.title.welcomeExistsUser',
  code: 'AppLogin.tab.title.verificationCode',
  newUser: 'AppLogin.tab.title.welcomeNewUser',
  forgotPassword: 'AppLogin.tab.forgot-password.title',
};

/**
 * The input of all steps is kept in one draft, so that it survives errors and going back. Only the password of an
 * existing account doesn't survive going back: it may be the wrong or forgotten one.
 */
const EMPTY_DRAFT = {
  email: '',
  password: '',
  code: '',
  newUser: { name: '', password: '' },
};

/** The sign-in and registration steps, shown one at a time. */
export function AppLoginTabs() {
  const { formatMessage } = useI18n();
  const auth = useAuth();
  const { status, isLoggedIn, preLoginWithEmail2fa } = auth;
  const analytics = useAnalytics();
  const toasts = useMiniToastNotifications();
  const { lastUsed, recordLoginOption } = useLastUsedLoginOption();
  // Going back keeps the later steps in `steps`, and the next `goTo` cuts them off. With `main,
  // existingUser` and the start shown, `goTo('newUser')` gives `main, newUser`.
  const { steps, step: shownStep, goTo, goToStart } = useLoginSteps();
  const [draft, setDraft] = useState(EMPTY_DRAFT);
  const [mustUseCaptcha, setMustUseCaptcha] = useState(false);
  // The captcha is requested only if the email check asked for it and the registration step is
  // visible. `join` calls the returned function to get the proof at the moment of submitting.
  const createCaptchaProof = useEmailRegistrationCaptcha(mustUseCaptcha && shownStep === 'newUser');
  // After sign-in, the loading overlay stays until the application replaces this screen.
  const isBusy = auth.isPending || isLoggedIn;
  const { email, password, code, newUser } = draft;
  // Merges into the latest draft rather than the one of this render, so a change made after an
  // `await` doesn't undo typing that happened meanwhile. The merge is shallow: `newUser` must be
  // passed whole.
  const change = (changes: Partial<typeof EMPTY_DRAFT>) => setDraft((last) => ({ ...last, ...changes }));

  // As an effect event, it can be called from the cleanup below without being a dependency.
  // `goToStart` is a new function on each render, so listing it would run the cleanup, and clear
  // the draft, far too often.
  const reset = useEffectEvent(() => {
    goToStart();
    setDraft(EMPTY_DRAFT);
  });
  // The reset is returned as a cleanup and exists only while signed in. It therefore runs when
  // `isLoggedIn` turns false, not on the first render of a signed-out user.
  useEffect(() => {
    // On sign-out, clear everything that the previous user typed.
    if (isLoggedIn) return () => reset();
  }, [isLoggedIn]);

  const handleProviderClick = (provider: LoginProvider) => {
    if (isBusy) return;
    analytics?.track('funnel_sign_up');
    if (provider === 'google') auth.loginWithGoogle(true);
    if (provider === 'facebook') auth.loginWithFacebook();
    if (provider === 'apple') auth.loginWithApple();
    // Google is stored only once the `loggedIn` event arrives. The other two are stored right
    // away, so they are remembered even if this page doesn't receive that event.
    recordLoginOption(provider, { saveImmediately: provider !== 'google' });
  };

  const handleEmailChecked = (checked: CheckedEmail) => {
    analytics?.track('funnel_sign_up');
    recordLoginOption('email');
    // Clear any error left by a different sign-in method.
    auth.resetStatusError();
    setMustUseCaptcha(checked.mustUseCaptcha);
    goTo(checked.isUserExists ? 'existingUser' : 'newUser');
  };

  // Checks the password and has a code sent. TWO_FACTOR_REQUIRED is the successful outcome here;
  // with any other status the step and the draft stay as they are and the result is false. `join`
  // passes the password explicitly, because the new user's password is kept in `newUser` and not
  // in `password`.
  const sendCode = async (checkedPassword = password) => {
    const status = await preLoginWithEmail2fa(email, checkedPassword);
    const isSent = status === AuthStatusCode.TWO_FACTOR_REQUIRED;
    if (isSent) {
      // Any previous code is no longer valid.
      change({ password: checkedPassword, code: '' });
      // Does nothing when the code step is already visible, so resending adds no second entry to
      // the history.
      goTo('code');
    }
    return isSent;
  };

  // A status other than FORBIDDEN needs no handling here: an error reaches the form through
  // `status`, and a successful sign-in through `isLoggedIn`.
  const join = async () => {
    const status = await auth.join(newUser.name, email, newUser.password, createCaptchaProof(), true);
    // The address was invited, and the service creates the account once a code has confirmed it.
    if (status === AuthStatusCode.FORBIDDEN) await sendCode(newUser.password);
  };

  // Resolves to true only after a code was sent, which the code step takes as its cue to move the
  // focus. The busy check comes first, so no request starts while another is pending.
  const resendCode = async () => {
    if (isBusy || !(await sendCode())) return false;
    toasts.set({
      theme: 'ACTION',
      message: formatMessage('AppLoginTabs.codeResent'),
      actionsId: [],
      // The toast is purely informative, so it renders no button and its click handler is empty.
      renderButton: () => null,
      onActionClick() {},
      autoDismiss: true,
    });
    return true;
  };

  // Leads to the first step from wherever it is called, not to the previous one. The status is
  // reset so that the first step doesn't show an error from the step being left. The email and
  // `newUser` are kept.
  const goBack = () => {
    auth.resetStatusError();
    change({ password: '', code: '' });
    goToStart();
  };

  // Functions rather than elements, so a step's content is created only when `renderTab` asks for
  // it. The `Record` type makes a step without content a compile error.
  const contents: Record<LoginStep, () => ReactNode> = {
    main: () => (
      <AppLoginMainTab
        email={email}
        onEmailChange={(text) => change({ email: text })}
        onEmailChecked={handleEmailChecked}
        onProviderClick={handleProviderClick}
        lastUsed={lastUsed}
        status={status}
        isLoading={isBusy}
      />
    ),
    existingUser: () => (
      <AppLoginExistingUser
        email={email}
        password={password}
        onPasswordChange={(text) => change({ password: text })}
        authStatus={status}
        isLoading={isBusy}
        onGoToForgotPassword={() => {
          analytics?.track('funnel_sign_in_tapped_forgot_password');
          goTo('forgotPassword');
        }}
        onLogin={() => sendCode()}
      />
    ),
    // The code to submit arrives as the argument `complete`. The `code` of this render may still
    // lack the last character or the pasted text, since the draft update of the same event hasn't
    // been rendered yet. The password comes from the draft, where `sendCode` stored it.
    code: () => (
      <AppLoginTwoFactorCodeTab
        email={email}
        code={code}
        onCodeChange={(text) => change({ code: text })}
        status={status}
        isLoading={isBusy}
        onResend={resendCode}
        onSubmit={(complete) => auth.loginWithEmail2fa(email, password, complete)}
      />
    ),
    newUser: () => (
      <AppLoginNewUser
        email={email}
        newUser={newUser}
        onNewUserChange={(changed) => change({ newUser: changed })}
        authStatus={status}
        isLoading={isBusy}
        onJoin={join}
      />
    ),
    // Gets a starting value only, so an address corrected there doesn't change the draft.
    forgotPassword: () => <AppLoginForgotPassword defaultEmail={email} />,
  };

  const renderTab = (step: LoginStep) => {
    const title = TITLES[step];
    return (
      <div className="AppLoginTabs__tab">
        {title && (
          <AppLoginTabHeader title={formatMessage(title)} isBackDisabled={isBusy} onBackClick={goBack} />
        )}
        {contents[step]()}
      </div>
    );
  };

  return (
    <div className="AppLoginTabs">
      <TabsReplacerContainer active={shownStep} isFullHeight>
        {steps.map((step) => (
          <TabsTab key={step} label={step} render={() => renderTab(step)} />
        ))}
      </TabsReplacerContainer>
      {/* The session mounts this screen anew, and its first step must not look as if it could be used. */}
      <AppLoginLoadingControl hidden={!isBusy} isInstant={isLoggedIn} />
    </div>
  );
}
