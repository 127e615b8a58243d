import { createSingleEventEmitter } from '../base/createSingleEventEmitter';
import { logError } from '../base/logError';
import type { PageChannel } from '../base/PageChannel';
import type { I18nLocaleLoader } from '../i18n/locale/I18nLocaleLoader';
import { AUTH_TOKEN_LS_KEY, SESSION_END_REASON_LS_KEY } from '../model/config/storageKeys';
import type { AuthStatusCode } from '../model/enums/AuthStatusCode';
import { VelmoAuthError } from '../model/errors/VelmoAuthError';
import { createAuthHeaders } from '../model/http/createAuthHeaders';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';
import { UserDetailsRecord, type UserDetailsUpdates } from '../model/records/UserDetailsRecord';
import type { DesktopStorageRenderer } from './DesktopStorageRenderer';

export type AuthEvent = 'loggedIn' | 'loggedOut' | 'userDetailsUpdate' | 'userDetailsUpdateStatusChange';
export type UserDetailsUpdateStatus = 'idle' | 'loading' | 'error';
export type WhatsAppType = 'personal' | 'workspaces';

interface Snapshot {
  isLoggedIn: boolean;
  userDetails: UserDetailsRecord | null;
  userDetailsUpdateStatus: UserDetailsUpdateStatus;
  hasRefusedUpdate: boolean;
  isNewUser: boolean;
}

export interface CaptchaProof {
  token: string;
  siteKey: string;
  action: string;
}

interface Options {
  channel: PageChannel;
  storage: DesktopStorageRenderer;
  i18nLocaleLoader: I18nLocaleLoader;
}

/** Creates a stub for a redirect-based sign-in, which only works in a web browser. */
function notSupported(operation: string): () => never {
  return () => {
    throw new Error(`DesktopAuthPrerender#${operation}(): Isn't implemented for desktop application`);
  };
}

/** The page's view of the session. Getters read a local copy, and operations run in the main process. */
export class DesktopAuthPrerender {
  static async create(options: Options): Promise<DesktopAuthPrerender> {
    const { channel } = options;
    const auth = new DesktopAuthPrerender(options);
    const snapshot = (await channel.request(DesktopIpcAction.AUTH_READ)) as Snapshot;
    auth._isLoggedIn = snapshot.isLoggedIn;
    auth._assign(snapshot);
    channel.on(DesktopIpcAction.AUTH_EVENT, (event: Snapshot & { eventType: AuthEvent }) =>
      auth._handleEvent(event),
    );
    channel.on(DesktopIpcAction.AUTH_ASSIGN_USER_DETAILS, (snapshot: Snapshot) => auth._assign(snapshot));
    return auth;
  }

  private _userDetails: UserDetailsRecord | null = null;
  private _updateStatus: UserDetailsUpdateStatus = 'idle';
  private _hasRefusedUpdate = false;
  private _isNewUser = false;
  private _isLoggedIn = false;
  private _token: string | null = null;
  private readonly _emitters = {
    loggedIn: createSingleEventEmitter(),
    loggedOut: createSingleEventEmitter(),
    userDetailsUpdate: createSingleEventEmitter(),
    userDetailsUpdateStatusChange: createSingleEventEmitter(),
  } as const satisfies Record<AuthEvent, unknown>;

  constructor(private readonly _options: Options) {}

  subscribe(event: AuthEvent, listener: () => void): () => void {
    return this._emitters[event].on(listener);
  }

  isLoggedIn(): boolean {
    return this._isLoggedIn;
  }

  /** Loads the token on first use, so a page that sends no requests never holds it. */
  getAuthToken(): string | null {
    if (this._isLoggedIn) this._token ??= this._options.storage.getItem(AUTH_TOKEN_LS_KEY) || null;
    return this._token;
  }

  getUserDetails(): UserDetailsRecord | null {
    return this._userDetails;
  }

  getUpdateUserDetailsStatus(): UserDetailsUpdateStatus {
    return this._updateStatus;
  }

  /** Whether the service has refused a change, which was undone, and the user hasn't dismissed that. */
  hasRefusedUserDetailsUpdate(): boolean {
    return this._hasRefusedUpdate;
  }

  isNewUser(): boolean {
    return this._isNewUser;
  }

  getLocale(): string {
    return this._options.i18nLocaleLoader.localeData.locale;
  }

  /** Returns why the service has ended the last session, or null if it hasn't or the user has dismissed that. */
  getSessionEndReason(): string | null {
    return this._isLoggedIn ? null : this._options.storage.getItem(SESSION_END_REASON_LS_KEY);
  }

  dismissSessionEndReason(): void {
    this._options.storage.removeItem(SESSION_END_REASON_LS_KEY);
  }

  createHeaders({ hasToken = false } = {}): Record<string, string> {
    return createAuthHeaders(hasToken ? (this.getAuthToken() ?? '') : undefined);
  }

  readonly checkEmail = this._forward<[email: string], { isUserExists: boolean; mustUseCaptcha: boolean }>(
    'checkEmail',
  );
  readonly completeOnboarding = this._forward('completeOnboarding');
  readonly deleteUser = this._forward<[email: string, password: string]>('deleteUser');
  readonly detachPhone = this._forward('detachPhone');
  readonly disableWhatsApp = this._forward<[type: WhatsAppType]>('disableWhatsApp');
  readonly enableWhatsApp =
    this._forward<
      [
        {
          type: WhatsAppType;
          language?: string;
          reminders?: boolean;
          userUpdates?: boolean;
          boardUpdates?: boolean;
        },
      ]
    >('enableWhatsApp');
  readonly forgotPassword = this._forward<[email: string]>('forgotPassword');
  readonly join =
    this._forward<
      [name: string, email: string, password: string, captcha?: CaptchaProof, onBoardingPending?: boolean]
    >('join');
  readonly login = this._forward<[email: string, password: string, onBoardingPending?: boolean]>('login');
  readonly login2fa =
    this._forward<[email: string, password: string, code: string, onBoardingPending?: boolean]>('login2fa');
  readonly loginWithApple = this._forward('loginWithApple');
  readonly loginWithFacebook = this._forward<[onBoardingPending?: boolean]>('loginWithFacebook');
  readonly loginWithGoogle = this._forward<[onBoardingPending?: boolean]>('loginWithGoogle');
  readonly loginWithToken = this._forward<[token: string]>('loginWithToken');
  readonly logout = this._forward('logout');
  readonly preLoginWithEmail2fa = this._forward<[email: string, password: string]>('preLoginWithEmail2fa');
  readonly refreshUserFromServer = this._forward('refreshUserFromServer');
  readonly sendPhoneVerificationCode = this._forward<[phoneNumber: string]>('sendPhoneVerificationCode');
  readonly updateTimeZone = this._forward<[timeZone: string]>('updateTimeZone');
  readonly updateWhatsApp = this._forward<[{ isReminders?: boolean; language?: string }]>('updateWhatsApp');
  readonly updateWhatsAppWorkspace =
    this._forward<
      [{ isReminders?: boolean; isUserUpdates?: boolean; isBoardUpdates?: boolean; language?: string }]
    >('updateWhatsAppWorkspace');
  readonly verifyCode = this._forward<[code: string]>('verifyCode');

  readonly finishFacebookRedirectLogin = notSupported('finishFacebookRedirectLogin');
  readonly redirectLoginWithFacebook = notSupported('redirectLoginWithFacebook');
  readonly finishGoogleRedirectLogin = notSupported('finishGoogleRedirectLogin');
  readonly redirectLoginWithGoogle = notSupported('redirectLoginWithGoogle');
  readonly redirectLoginWithApple = notSupported('redirectLoginWithApple');

  updateUserDetails(updates: UserDetailsUpdates): Promise<void> {
    if (this.isLoggedIn() && this._userDetails) {
      const changed = UserDetailsRecord.edit(this._userDetails, (copy) =>
        UserDetailsRecord.update(copy, updates),
      );
      if (changed !== this._userDetails) {
        this._userDetails = changed;
        this._updateStatus = 'loading';
        this._emitters.userDetailsUpdate.emit();
      }
    }
    return this._run('updateUserDetails', [updates]);
  }

  async retryUpdateUserDetails(): Promise<void> {
    if (this.isLoggedIn()) this._updateStatus = 'loading';
    await this._run('retryUpdateUserDetails', []);
  }

  revertUpdateUserDetailsUpdate(): void {
    this._updateStatus = 'idle';
    this._runPlain('revertUpdateUserDetailsUpdate', []);
  }

  dismissRefusedUserDetailsUpdate(): void {
    this._runPlain('dismissRefusedUserDetailsUpdate', []);
  }

  updateCompletedCounter(completedCounter: number): void {
    const details = this._userDetails;
    if (!details || details.completedCounter === completedCounter) return;
    this._userDetails = { ...details, completedCounter };
    this._runPlain('updateCompletedCounter', [completedCounter]);
  }

  private _assign({ userDetails, userDetailsUpdateStatus, hasRefusedUpdate, isNewUser }: Snapshot): void {
    this._userDetails = userDetails && UserDetailsRecord.create(userDetails);
    this._updateStatus = userDetailsUpdateStatus;
    this._hasRefusedUpdate = hasRefusedUpdate;
    this._isNewUser = Boolean(userDetails) && isNewUser;
  }

  private _handleEvent({ eventType, ...snapshot }: Snapshot & { eventType: AuthEvent }): void {
    if (eventType === 'loggedIn' || !snapshot.isLoggedIn) this._token = null;
    this._isLoggedIn = snapshot.isLoggedIn;
    this._isNewUser = Boolean(snapshot.userDetails) && snapshot.isNewUser;
    this._updateStatus = snapshot.userDetailsUpdateStatus;
    this._hasRefusedUpdate = snapshot.hasRefusedUpdate;
    const { userDetails } = snapshot;
    this._userDetails =
      this._userDetails && userDetails
        ? UserDetailsRecord.edit(this._userDetails, (copy) => UserDetailsRecord.merge(copy, userDetails))
        : userDetails && UserDetailsRecord.create(userDetails);
    this._emitters[eventType].emit();
  }

  private _forward<P extends unknown[] = [], T = void>(command: string): (...parameters: P) => Promise<T> {
    return (...parameters) => this._run<T>(command, parameters);
  }

  private async _run<T = void>(command: string, parameters: unknown[]): Promise<T> {
    const response = await this._options.channel.request(DesktopIpcAction.AUTH_COMMAND, {
      command,
      parameters,
    });
    if (VelmoAuthError.isVelmoAuthError(response)) {
      throw new VelmoAuthError(response.code as AuthStatusCode, response.message);
    }
    return response as T;
  }

  /** Sends a command without waiting for its result. */
  private _runPlain(command: string, parameters: unknown[]): void {
    this._options.channel
      .request(DesktopIpcAction.AUTH_PLAIN_COMMAND, { command, parameters })
      .catch((error) => logError(error, `DesktopAuthPrerender#${command}()`));
  }
}
