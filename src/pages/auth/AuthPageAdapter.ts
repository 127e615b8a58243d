import { createSingleEventEmitter } from '../../base/createSingleEventEmitter';
import { logError } from '../../base/logError';
import type { AuthEvent, CaptchaProof, DesktopAuthPrerender } from '../../bridge/DesktopAuthPrerender';
import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import { VelmoAuthError } from '../../model/errors/VelmoAuthError';
import type { UserDetailsRecord } from '../../model/records/UserDetailsRecord';
import type { AnalyticsTracker } from '../analytics/AnalyticsProvider';
import { isAuthStatusCodeError } from './isAuthStatusCodeError';

export interface AuthState {
  isLoggedIn: boolean;
  isNewUser: boolean;
  userDetails: UserDetailsRecord | null;
  /** The result of the last action. */
  status: AuthStatusCode;
  isStatusError: boolean;
  isPending: boolean;
  /** The `AuthStatusCode` that says why the service has ended the last session, until the user has dismissed it. */
  sessionEndReason: string | null;
}

/** Resolves to the resulting status, or to undefined to derive the status from the session. */
type Action = () => Promise<AuthStatusCode | undefined>;

const SESSION_EVENTS: readonly AuthEvent[] = ['loggedIn', 'loggedOut', 'userDetailsUpdate'];

/**
 * Exposes the session as one observable state, with the actions that change it. Actions never reject: they
 * resolve to the resulting status. An action called while another is pending, as after a double click, does
 * nothing and resolves to undefined.
 */
export class AuthPageAdapter {
  private _state: AuthState;
  private _lastAction: Promise<unknown> = Promise.resolve();
  private readonly _changeEmitter = createSingleEventEmitter();

  constructor(
    private readonly _auth: DesktopAuthPrerender,
    private readonly _analytics: Pick<AnalyticsTracker, 'track'>,
  ) {
    this._state = {
      ...this._readSession(),
      status: this._getIdleStatus(),
      isStatusError: false,
      isPending: false,
    };
  }

  readonly getState = (): AuthState => this._state;

  readonly subscribe = (listener: () => void): (() => void) => {
    if (this._changeEmitter.listenerCount() > 0) {
      throw new Error('AuthPageAdapter#subscribe(): Only single subscription allowed');
    }
    const handleSessionEvent = () => {
      // While an action is pending, session changes are held back and published with its result.
      if (!this._state.isPending) this._update(this._readSession());
    };
    const unsubscribers = SESSION_EVENTS.map((event) => this._auth.subscribe(event, handleSessionEvent));
    handleSessionEvent();
    unsubscribers.push(this._changeEmitter.on(listener));
    return () => {
      for (const unsubscribe of unsubscribers) unsubscribe();
    };
  };

  readonly join = (
    name: string,
    email: string,
    password: string,
    captcha?: CaptchaProof,
    onBoardingPending?: boolean,
  ) => this._signIn('email', () => this._auth.join(name, email, password, captcha, onBoardingPending));

  readonly loginWithEmail = (email: string, password: string, onBoardingPending?: boolean) =>
    this._signIn('email', () => this._auth.login(email, password, onBoardingPending));

  readonly preLoginWithEmail2fa = (email: string, password: string) =>
    this._run(async () => {
      await this._auth.preLoginWithEmail2fa(email, password);
      return AuthStatusCode.TWO_FACTOR_REQUIRED;
    });

  readonly loginWithEmail2fa = (email: string, password: string, code: string, onBoardingPending?: boolean) =>
    this._signIn('email', () => this._auth.login2fa(email, password, code, onBoardingPending));

  readonly loginWithGoogle = (onBoardingPending?: boolean) =>
    this._signIn('google', () => this._auth.loginWithGoogle(onBoardingPending));

  readonly loginWithFacebook = (onBoardingPending?: boolean) =>
    this._signIn('facebook', () => this._auth.loginWithFacebook(onBoardingPending));

  readonly loginWithApple = () => this._signIn('apple', () => this._auth.loginWithApple());

  readonly logout = () =>
    this._run(async () => {
      this._analytics.track('user_signed_out');
      await this._runUntil('loggedOut', () => this._auth.logout());
      return undefined;
    });

  readonly deleteUser = (email: string, password: string) =>
    this._run(async () => {
      await this._runUntil('loggedOut', () => this._auth.deleteUser(email, password));
      return undefined;
    });

  readonly completeOnboarding = () =>
    this._run(async () => {
      await this._auth
        .completeOnboarding()
        .catch((error) => logError(error, 'AuthPageAdapter#completeOnboarding()'));
      return this._state.status;
    });

  /** Clears the result of the last action. */
  readonly resetStatusError = async (): Promise<void> => {
    // Wait for a pending action, or its result would overwrite the reset.
    await this._lastAction;
    this._update({ status: this._getIdleStatus(), isStatusError: false });
  };

  readonly dismissSessionEndReason = (): void => {
    this._auth.dismissSessionEndReason();
    this._update({ sessionEndReason: null });
  };

  private _signIn(method: string, operation: () => Promise<void>): Promise<AuthStatusCode | undefined> {
    return this._run(async () => {
      await this._runUntil('loggedIn', operation);
      this._analytics.track(this._auth.isNewUser() ? 'registered' : 'logged_in', { extra_str1: method });
      return undefined;
    });
  }

  /**
   * Runs the operation and then waits for the event, because the page's copy of the session is updated
   * shortly after the operation resolves.
   */
  private async _runUntil(event: AuthEvent, operation: () => Promise<void>): Promise<void> {
    let unsubscribe = () => {};
    const eventReceived = new Promise<void>((resolve) => {
      unsubscribe = this._auth.subscribe(event, resolve);
    });
    try {
      await operation();
      await eventReceived;
    } finally {
      unsubscribe();
    }
  }

  private _run(action: Action): Promise<AuthStatusCode | undefined> {
    if (this._state.isPending) return Promise.resolve(undefined);
    this._update({ isPending: true });
    const outcome = this._settle(action);
    this._lastAction = outcome;
    return outcome;
  }

  private async _settle(action: Action): Promise<AuthStatusCode> {
    let status: AuthStatusCode;
    try {
      status = (await action()) ?? this._getIdleStatus();
    } catch (error) {
      if (VelmoAuthError.isVelmoAuthError(error)) {
        status = error.code as AuthStatusCode;
      } else {
        logError(error, 'AuthPageAdapter#_settle()');
        status = AuthStatusCode.UNKNOWN_ERROR;
      }
    }
    this._update({
      ...this._readSession(),
      status,
      isStatusError: isAuthStatusCodeError(status),
      isPending: false,
    });
    return status;
  }

  private _readSession() {
    return {
      isLoggedIn: this._auth.isLoggedIn(),
      isNewUser: this._auth.isNewUser(),
      userDetails: this._auth.getUserDetails(),
      sessionEndReason: this._auth.getSessionEndReason(),
    };
  }

  private _getIdleStatus(): AuthStatusCode {
    return this._auth.isLoggedIn() ? AuthStatusCode.LOGGED_IN : AuthStatusCode.NONE;
  }

  private _update(changes: Partial<AuthState>): void {
    const names = Object.keys(changes) as (keyof AuthState)[];
    if (names.every((name) => changes[name] === this._state[name])) return;
    this._state = { ...this._state, ...changes };
    this._changeEmitter.emit();
  }
}
