import { createSingleEventEmitter } from '../../base/createSingleEventEmitter';
import { logError } from '../../base/logError';
import { getOutsideOrigin } from '../../model/config/getOutsideOrigin';
import { isServiceLocal } from '../../model/config/getServiceOrigin';
import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import { VelmoAuthError } from '../../model/errors/VelmoAuthError';
import type { UserDetailsRecord } from '../../model/records/UserDetailsRecord';
import type { DesktopShell } from '../../platform/DesktopShell';
import type { DesktopStorageMain } from '../storage/DesktopStorageMain';
import { AuthBase, type AuthServices } from './AuthBase';
import { GoogleTokenStore } from './providers/google/GoogleTokenStore';
import { loginDesktopWithFacebook } from './providers/loginDesktopWithFacebook';

const LOGOUT_TIMEOUT = 3000;

interface Options extends AuthServices {
  storage: AuthServices['storage'] & Pick<DesktopStorageMain, 'saveNow'>;
  shell: Pick<DesktopShell, 'app' | 'native' | 'createWindow' | 'letPagesSave' | 'forgetUser'>;
  isMacStoreBuild: boolean;
}

const waitAtMost = (time: number, work: Promise<unknown>) =>
  Promise.race([work, new Promise((resolve) => setTimeout(resolve, time).unref())]);

/** The desktop application's session. Signing out restarts the application. */
export class AuthDesktop extends AuthBase {
  private readonly _assignEmitter = createSingleEventEmitter<UserDetailsRecord | null>();
  private readonly _logoutPreparations = new Set<() => Promise<void>>();
  private readonly _accountRemovedEmitter = createSingleEventEmitter();
  private _checkSignOut = async () => true;
  private _signingOut: Promise<void> | undefined;
  private _deletingAccount: Promise<void> | undefined;

  constructor(private readonly _options: Options) {
    super(_options);
    // However the session ends, the next user of this computer must not inherit the Google account.
    this.subscribe('loggedOut', () => new GoogleTokenStore(_options.storage).clear());
  }

  onUserDetailsAssign(listener: (details: UserDetailsRecord | null) => void): () => void {
    return this._assignEmitter.on(listener);
  }

  /** Emits after the sign-out of a user whose account no longer exists. */
  onAccountRemoved(listener: () => void): () => void {
    return this._accountRemovedEmitter.on(listener);
  }

  /** Registers work that needs the auth token and must run before `logout` discards it. */
  addLogoutPreparation(prepare: () => Promise<void>): () => void {
    this._logoutPreparations.add(prepare);
    return () => this._logoutPreparations.delete(prepare);
  }

  /** Sets the last step before a sign-out, which cancels it by resolving to false. */
  setSignOutCheck(check: () => Promise<boolean>): void {
    this._checkSignOut = check;
  }

  loginWithFacebook(): Promise<void> {
    return this._runLoginFlow(async () => {
      // The local service has no stand-in for Facebook's sign-in page.
      if (isServiceLocal()) {
        throw new VelmoAuthError(AuthStatusCode.THIRD_PARTY_ERROR, 'AuthDesktop#loginWithFacebook()');
      }
      const origin = getOutsideOrigin('facebook');
      const token = await loginDesktopWithFacebook(this._options.shell, origin).catch((error) => {
        if (VelmoAuthError.isVelmoAuthError(error)) throw error;
        logError(error, 'AuthDesktop#loginWithFacebook()', 'info');
        throw new VelmoAuthError(AuthStatusCode.THIRD_PARTY_ERROR, 'AuthDesktop#loginWithFacebook()');
      });
      return this._requestLogin('SETTINGS_AUTH_FACEBOOK_LOGIN_URL', { access_token: token });
    });
  }

  loginWithGoogle(): Promise<void> {
    return this._runLoginFlow(async () => {
      // Imported lazily so that loading the OAuth library doesn't delay the main window.
      const { DesktopMainGoogleAuthFlow } = await import('./providers/google/DesktopMainGoogleAuthFlow');
      const { shell, storage } = this._options;
      const flow = new DesktopMainGoogleAuthFlow(shell, new GoogleTokenStore(storage));
      return this._requestLogin('SETTINGS_AUTH_GOOGLE_LOGIN_URL', {
        access_token: await flow.getUserTokenByLogin(),
      });
    });
  }

  async loginWithApple(): Promise<void> {
    if (!this._options.isMacStoreBuild) {
      throw new Error('AuthDesktop#loginWithApple() - Only works in Mac App Store version');
    }
    await this._runLoginFlow(async () => {
      const { code, displayName } = await this._options.shell.native.signInWithApple();
      return this._requestLogin('SETTINGS_AUTH_APPLE_LOGIN_URL', {
        bundle_identifier: 'com.velmo.mac',
        code,
        ...(displayName && { display_name: displayName }),
      });
    });
  }

  /** Several windows and the sync engine may all notice that the service has ended the session. */
  override logout(): Promise<void> {
    this._signingOut ??= this._signOut().finally(() => {
      this._signingOut = undefined;
    });
    return this._signingOut;
  }

  override async deleteUser(email: string, password: string): Promise<void> {
    this._deletingAccount = super.deleteUser(email, password);
    try {
      await this._deletingAccount;
    } finally {
      this._deletingAccount = undefined;
    }
    this._restart();
  }

  protected override _handleSessionEnd(reason: unknown): void {
    super._handleSessionEnd(reason);
    if (reason === AuthStatusCode.ACCOUNT_REMOVED) this._accountRemovedEmitter.emit();
  }

  private async _signOut(): Promise<void> {
    // The sync engine notices the end of the session before the deletion's response arrives.
    await this._deletingAccount?.catch(() => {});
    if (!this.isLoggedIn()) return;
    const { shell } = this._options;
    await shell.letPagesSave();
    const preparations = [...this._logoutPreparations].map((prepare) => prepare());
    await waitAtMost(LOGOUT_TIMEOUT, Promise.allSettled([...preparations, this.retryUpdateUserDetails()]));
    // The user may have gone on typing meanwhile.
    await shell.letPagesSave();
    if (!(await this._checkSignOut())) throw new VelmoAuthError(AuthStatusCode.ABORTED_BY_USER);
    // Wait for the request: quitting would abort it and leave the token valid.
    await waitAtMost(LOGOUT_TIMEOUT, this._logoutNow());
    this._restart();
  }

  private _restart(): void {
    const { shell, storage, isMacStoreBuild } = this._options;
    try {
      // The browser holds texts of the user, for example from their calendars.
      shell.forgetUser();
    } catch (error) {
      logError(error, 'AuthDesktop#_restart()');
    }
    // On a full disk, the file still has the token, and a restart would sign the user in again.
    if (!storage.saveNow()) return;
    if (!isMacStoreBuild) shell.app.relaunch();
    shell.app.quit();
  }

  protected override _assignUserDetails(details: UserDetailsRecord | null): void {
    const queue = this._userDetailsQueue;
    const before = queue?.getUserDetails() ?? null;
    super._assignUserDetails(details);
    // Deferred so that pages receive the "loggedIn" event first.
    setImmediate(() => {
      const current = this._userDetailsQueue;
      const emit = () => this._assignEmitter.emit(this.getUserDetails());
      if (current && current !== queue) current.onChange(emit);
      if ((current?.getUserDetails() ?? null) !== before) emit();
    });
  }
}
