/*
 * Signs users in and out, keeps their token and details, and notifies subscribers. The token lives
 * in storage, and its presence alone means "signed in"; the details live in an update queue that
 * belongs to one user. Sign-ins with credentials pass through `_runLoginFlow` and
 * `_applyLoginSuccess`, which stores the token before it loads the details with it. Since the
 * session may change during a request, the token is compared again before an answer is applied.
 * Failed sign-ins and sign-outs both go through `_cleanAuth` and end with the 'loggedOut' event.
 */
import { createSingleEventEmitter } from '../../base/createSingleEventEmitter';
import { logError, logErrorBound } from '../../base/logError';
import type { I18nLocaleLoader } from '../../i18n/locale/I18nLocaleLoader';
import { getSystemTimeZone } from '../../i18n/timeZones/getSystemTimeZone';
import { AUTH_TOKEN_LS_KEY, SESSION_END_REASON_LS_KEY } from '../../model/config/storageKeys';
import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import { VelmoAuthError } from '../../model/errors/VelmoAuthError';
import { createAuthHeaders } from '../../model/http/createAuthHeaders';
import { UserDetailsRecord, type UserDetailsUpdates } from '../../model/records/UserDetailsRecord';
import type { UserDetailsSyncRecord } from '../../model/records/UserDetailsSyncRecord';
import { UserSettingsRecord } from '../../model/records/UserSettingsRecord';
import { VelmoErrorReporter } from '../../model/VelmoErrorReporter';
import type { AbService } from '../abservice/AbService';
import type { DesktopStorageMain } from '../storage/DesktopStorageMain';
import { AuthUserDetailsUpdateQueue, type UserDetailsUpdateStatus } from './AuthUserDetailsUpdateQueue';
import { fetchAuth } from './fetchAuth';
import {
  getUserDetailsFromUserDto,
  mapUserWhatsApp,
  mapUserWorkspaceWhatsApp,
  type UserDto,
} from './getUserDetailsFromUserDto';
import {
  checkAuthUserEmail,
  createAuthFetchLoginInput,
  fetchSession,
  forgotAuthUserPassword,
  getSessionUrl,
  type LoginResponse,
  preLoginWithEmail2fa,
  type SessionPath,
} from './sessionRequests';
import { readUnsentUserDetails, storeUnsentUserDetails } from './unsentUserDetails';

export type AuthEvent = 'loggedIn' | 'loggedOut' | 'userDetailsUpdate' | 'userDetailsUpdateStatusChange';
export type WhatsAppType = 'personal' | 'workspaces';

export interface Captcha {
  token: string;
  siteKey: string;
  action: string;
}

export interface EnableWhatsAppOptions {
  type: WhatsAppType;
  language?: string;
  reminders?: boolean;
  userUpdates?: boolean;
  boardUpdates?: boolean;
}

export interface AuthServices {
  abService: AbService;
  storage: Pick<DesktopStorageMain, 'getItem' | 'setItem' | 'removeItem' | 'getClientId'>;
  i18nLocaleLoader: I18nLocaleLoader;
  /**
   * Details known before the first request. Without them, `getUserDetails()` returns null until a
   * fetch has succeeded.
   */
  initialUserDetails?: Partial<UserDetailsRecord>;
}

/**
 * With these codes the session has already ended on the service's side. The element type is
 * `unknown` so that `includes` accepts any value.
 */
const SESSION_END_CODES: readonly unknown[] = [
  AuthStatusCode.UNAUTHORIZED,
  AuthStatusCode.PASSWORD_CHANGED,
  AuthStatusCode.EMAIL_CHANGED,
  AuthStatusCode.ACCOUNT_REMOVED,
];

const isBlank = (text: string) => text.trim() === '';
/**
 * Keeps undefined apart from false: undefined means "not specified", while false becomes 0 and is
 * sent.
 */
const toBit = (value: boolean | undefined) => (value === undefined ? undefined : Number(value));

/** Other clients may save settings without a language. That must not read as English, the default. */
function markMissingLanguage<Settings extends Partial<UserSettingsRecord>>(settings: Settings): Settings {
  return settings.language ? settings : { ...settings, language: '' };
}

/** Node keeps the time zone in which it started until this variable is set or deleted. */
function readTimeZoneAgain(): void {
  const { TZ } = process.env;
  // Assigning even the same value is enough. If the variable was unset, it exists only for a
  // moment and is deleted again, so the environment ends as it began.
  process.env.TZ = TZ ?? '';
  if (TZ === undefined) delete process.env.TZ;
}

/** Holds the signed-in user's session and implements the operations that change it. */
export class AuthBase {
  protected readonly _clientId: string;
  /**
   * Undefined while no user's details are known. `_assignUserDetails` replaces it when the user ID
   * changes.
   */
  protected _userDetailsQueue: AuthUserDetailsUpdateQueue | undefined;
  private _isNewUser = false;
  /** While true, the user details are hidden: they may be the previous user's, or the sign-in may fail. */
  private _isDurringLoginFlow = false;
  private readonly _emitters = {
    loggedIn: createSingleEventEmitter(),
    loggedOut: createSingleEventEmitter(),
    userDetailsUpdate: createSingleEventEmitter(),
    userDetailsUpdateStatusChange: createSingleEventEmitter(),
  } as const satisfies Record<AuthEvent, unknown>;

  constructor(protected readonly _services: AuthServices) {
    this._clientId = _services.storage.getClientId();
    const { initialUserDetails } = _services;
    // If this user has unsent changes, the new queue takes them over here, but their retry starts
    // only after the constructor has finished.
    if (initialUserDetails) this._assignUserDetails(UserDetailsRecord.create(initialUserDetails));
  }

  createHeaders({ hasToken = false } = {}): Record<string, string> {
    return createAuthHeaders(hasToken ? (this.getAuthToken() ?? '') : undefined);
  }

  getAuthToken(): string | null {
    // `||` also turns an empty stored value into null, so that it counts as signed out.
    return this._services.storage.getItem(AUTH_TOKEN_LS_KEY) || null;
  }

  subscribe(event: AuthEvent, listener: () => void): () => void {
    return this._emitters[event].on(listener);
  }

  /**
   * Tells only that a token is stored. The details may still be missing or hidden.
   */
  isLoggedIn(): boolean {
    return this.getAuthToken() !== null;
  }

  isNewUser(): boolean {
    return !this._isDurringLoginFlow && this._isNewUser;
  }

  getLocale(): string {
    return this._services.i18nLocaleLoader.localeData.locale;
  }

  /**
   * During a sign-in this returns null even if a queue with details exists.
   */
  getUserDetails(): UserDetailsRecord | null {
    return this._isDurringLoginFlow ? null : (this._userDetailsQueue?.getUserDetails() ?? null);
  }

  /**
   * Reloads the details. If none were visible before, they stay hidden until they are complete,
   * and this method emits the update itself, because the queue's listener is silent while the flag
   * is set.
   */
  async refreshUserFromServer(): Promise<void> {
    // The flag alone doesn't tell, because another request may have ended meanwhile.
    const hadDetails = this.getUserDetails() !== null;
    if (!hadDetails) this._isDurringLoginFlow = true;
    const token = this.getAuthToken();
    try {
      await this._fetchUserDetailsFromServer();
      if (!hadDetails) {
        // Cleared before the event, so that listeners can already read the details.
        this._isDurringLoginFlow = false;
        this._emitUserDetailsUpdate();
      }
    } catch (error) {
      this._isDurringLoginFlow = false;
      // Ignore the rejection if it was for the token of an earlier session.
      if (VelmoAuthError.isTokenRejected(error) && this.getAuthToken() === token) await this.logout();
      // Rethrown even after a sign-out, so the caller learns that the refresh failed.
      throw error;
    }
  }

  /** The page passes the time zone, because this process doesn't notice when the system's changes. */
  async updateTimeZone(timezone: string): Promise<void> {
    // If the zones are equal, this process is already up to date and its environment needn't be
    // touched.
    if (timezone !== getSystemTimeZone()) readTimeZoneAgain();
    await this._fetch('SETTINGS_AUTH_ME_URL', { method: 'PUT', body: { timezone } });
  }

  updateCompletedCounter(completedCounter: number): void {
    const details = this.getUserDetails();
    if (!details || details.completedCounter === completedCounter) return;
    // Merged before the request is sent, so the new count shows at once. If the request fails, the
    // count stays, and the failure is at most logged.
    this._userDetailsQueue?.merge({ completedCounter });
    this._fetch('SETTINGS_AUTH_ME_URL', { method: 'PUT', body: { completedCounter } }).catch(
      logUnlessOffline('AuthBase#updateCompletedCounter()'),
    );
  }

  /** Takes in the details and settings that the user has changed on other devices. */
  mergeSyncedUser(user: UserDetailsSyncRecord): void {
    const details = this.getUserDetails();
    // This also covers the signed-out state and a running sign-in: `details` is then null and its
    // ID undefined, which doesn't equal a user's ID.
    if (user.id !== details?.id) return;
    const { email, name, profilePicture, verifiedPhoneNumber, firstDayOfWeek, webConfig } = user;
    const { myDayConfig, myDaySuggestionFilters } = user;
    // Example for the counter: 41 from the service against 43 on this device leaves 43. A missing
    // count is taken as 0.
    this._userDetailsQueue?.merge({
      email,
      name,
      profilePicture,
      verifiedPhoneNumber,
      whatsapp: mapUserWhatsApp(user.whatsapp),
      workspaceWhatsapp: mapUserWorkspaceWhatsApp(user.workspaceWhatsapp),
      // The counter only grows, and the service may not have received this device's latest count yet.
      completedCounter: Math.max(user.completedCounter ?? 0, details.completedCounter ?? 0),
      firstDayOfWeek,
      webConfig: webConfig && UserSettingsRecord.create(markMissingLanguage(webConfig)),
      myDayConfig,
      myDaySuggestionFilters,
    });
  }

  /**
   * Does nothing without a session. The queue gets the token, so the change is sent for the
   * session in which it was made.
   */
  updateUserDetails(updates: UserDetailsUpdates): Promise<void> {
    return this._runDetailsUpdate((queue, token) => queue.update(token, updates));
  }

  retryUpdateUserDetails(): Promise<void> {
    return this._runDetailsUpdate((queue, token) => queue.retry(token));
  }

  revertUpdateUserDetailsUpdate(): void {
    this._userDetailsQueue?.revert();
  }

  getUpdateUserDetailsStatus(): UserDetailsUpdateStatus {
    return this._userDetailsQueue?.getStatus() ?? 'idle';
  }

  /** Whether the service has refused a change to the user's details, which was undone. */
  hasRefusedUserDetailsUpdate(): boolean {
    return this._userDetailsQueue?.hasRefusal() ?? false;
  }

  dismissRefusedUserDetailsUpdate(): void {
    this._userDetailsQueue?.dismissRefusal();
    // Makes subscribers ask again whether there is a refused update.
    this._emitters.userDetailsUpdateStatusChange.emit();
  }

  async logout(): Promise<void> {
    // Returning without waiting is enough, because the local sign-out is complete when
    // `_logoutNow` returns. That method also handles a failed request itself, so the dropped
    // promise doesn't reject for it.
    void this._logoutNow();
  }

  async deleteUser(email: string, password: string): Promise<void> {
    const details = this.getUserDetails();
    if (!this.isLoggedIn() || !details) {
      throw new VelmoAuthError(
        AuthStatusCode.UNAUTHORIZED,
        'AuthBase#deleteUser(): Cannot remove user when user logged out',
      );
    }
    // Letter case is ignored, as are spaces around the address that the user has typed.
    if (details.email.toLowerCase() !== email.trim().toLowerCase()) {
      throw new VelmoAuthError(
        AuthStatusCode.UNAUTHORIZED,
        'AuthBase#deleteUser(): Only logged in user can remove itself',
      );
    }
    // If the service refuses, for instance because of the password, this rejects and the user
    // stays signed in.
    await this._fetch('SETTINGS_AUTH_USER_URL', { method: 'DELETE', body: { email, password } });
    // The deletion request needed the token, so it is removed only now. No sign-out request
    // follows, as the account no longer exists. The reason is stored after the sign-out, as
    // `_handleSessionEnd` expects.
    this._applyLogout();
    this._handleSessionEnd(AuthStatusCode.ACCOUNT_REMOVED);
  }

  checkEmail(email: string) {
    return checkAuthUserEmail(email);
  }

  forgotPassword(email: string): Promise<void> {
    return forgotAuthUserPassword(email);
  }

  /**
   * Leaves the present session alone. The sign-in itself happens in `login2fa`, which sends the
   * credentials again together with the code.
   */
  preLoginWithEmail2fa(email: string, password: string): Promise<void> {
    return preLoginWithEmail2fa({
      ...this._loginFields(),
      email: email.trim(),
      password: password.trim(),
    });
  }

  login(email: string, password: string, onBoardingPending?: boolean): Promise<void> {
    return this._runLoginFlow(() =>
      this._requestLogin('SETTINGS_AUTH_LOGIN_URL', {
        email: email.trim(),
        password: password.trim(),
        onBoardingPending,
      }),
    );
  }

  login2fa(email: string, password: string, code: string, onBoardingPending?: boolean): Promise<void> {
    return this._runLoginFlow(() =>
      this._requestLogin('SETTINGS_AUTH_LOGIN_2FA', {
        email: email.trim(),
        code: code.trim(),
        password: password.trim(),
        onBoardingPending,
      }),
    );
  }

  join(
    name: string,
    email: string,
    password: string,
    captcha?: Captcha,
    onBoardingPending?: boolean,
  ): Promise<void> {
    return this._runLoginFlow(async () => {
      for (const [field, value] of Object.entries({ name, password })) {
        // Because this throws inside the step, a blank field ends like any other failed sign-in,
        // including the cleared session and the 'loggedOut' event.
        if (isBlank(value)) {
          throw new VelmoAuthError(AuthStatusCode.INVALID_PARAMATER, `Invalid ${field} parameter`);
        }
      }
      // The service takes the email as `username`. Without a captcha, spreading undefined adds no
      // fields.
      return this._requestLogin('SETTINGS_AUTH_USER_URL', {
        name,
        password,
        username: email,
        onBoardingPending,
        ...(captcha && {
          captcha_method: 'google_recaptcha',
          captcha_params: { token: captcha.token, site_key: captcha.siteKey, action: captcha.action },
        }),
      });
    });
  }

  /**
   * Signs in with an existing token. There is no sign-in response to take the experiment groups
   * from, so they are fetched separately, for the email in the details.
   */
  async loginWithToken(token: string): Promise<void> {
    const { abService } = this._services;
    this._isNewUser = false;
    // Must precede the fetch, which reads the token from storage.
    this._setAuthToken(token);
    try {
      const details = await this._fetchUserDetailsFromServer();
      // Drops the previous groups first. If fetching the new ones fails, the whole sign-in is
      // undone.
      abService.reset();
      await abService.fetchFromServer(details?.email ?? '');
    } catch (error) {
      this._applyLoginFailure();
      throw error;
    }
    this._triggerAuthSuccess();
  }

  /**
   * Never rejects because of a failed request, which is only logged. The user then remains in the
   * onboarding state that was loaded last.
   */
  async completeOnboarding(): Promise<void> {
    const details = this.getUserDetails();
    if (!details) {
      logError(
        "Cannot complete onboarding when user isn't logged in or already completed onboarding.",
        'AuthBase#completeOnboarding()',
      );
      return;
    }
    if (!details.onBoardingPending) return;
    try {
      await this._fetch('SETTINGS_AUTH_ONBOARDING_COMPLETE_URL');
      // Reloads the details, so that `onBoardingPending` shows what the service has stored.
      await this.refreshUserFromServer();
    } catch (error) {
      logError(error, 'AuthBase#completeOnboarding()', 'debug');
    }
  }

  /**
   * Loads no details afterwards; `verifyCode` does that once the code has been accepted.
   */
  async sendPhoneVerificationCode(phoneNumber: string): Promise<void> {
    await this._fetch('SETTINGS_AUTH_SEND_PHONE_VERIFICATION_URL', { body: { phone_number: phoneNumber } });
  }

  verifyCode(code: string): Promise<void> {
    return this._changeOnServer('SETTINGS_AUTH_VALIDATE_SMS_CODE_URL', { body: { code } });
  }

  detachPhone(): Promise<void> {
    return this._changeOnServer('SETTINGS_AUTH_SEND_PHONE_REMOVAL_URL');
  }

  enableWhatsApp({ type, language, ...flags }: EnableWhatsAppOptions): Promise<void> {
    // Unspecified flags are left out instead of being sent as '0'. Example: `{ reminders: true,
    // userUpdates: false }` gives `reminders` '1' and `userUpdates` '0', without `boardUpdates`.
    const query = Object.fromEntries(
      Object.entries(flags).flatMap(([name, value]) =>
        value === undefined ? [] : [[name, value ? '1' : '0']],
      ),
    );
    return this._changeOnServer(
      type === 'personal'
        ? 'SETTINGS_AUTH_ENABLE_WHATSAPP_URL'
        : 'SETTINGS_AUTH_ENABLE_WHATSAPP_WORKSPACE_URL',
      { query: { ...query, ...(language !== undefined && { language }) } },
    );
  }

  disableWhatsApp(type: WhatsAppType): Promise<void> {
    return this._changeOnServer(
      type === 'personal'
        ? 'SETTINGS_AUTH_DISABLE_WHATSAPP_URL'
        : 'SETTINGS_AUTH_DISABLE_WHATSAPP_WORKSPACE_URL',
    );
  }

  async updateWhatsApp(options: { isReminders?: boolean; language?: string }): Promise<void> {
    const { isReminders, language } = options;
    if (isReminders === undefined && language === undefined) throw new Error('Nothing to update');
    // `JSON.stringify` omits undefined fields, so only the specified options are sent.
    await this._changeOnServer('SETTINGS_AUTH_UPDATE_WHATSAPP_URL', {
      body: { is_reminders: toBit(isReminders), language },
    });
  }

  updateWhatsAppWorkspace(options: {
    isReminders?: boolean;
    isUserUpdates?: boolean;
    isBoardUpdates?: boolean;
    language?: string;
  }): Promise<void> {
    // Setting `isReminders` to false sends 0 and switches it off, while leaving it undefined
    // doesn't mention it to the service.
    return this._changeOnServer('SETTINGS_AUTH_UPDATE_WHATSAPP_WORKSPACE_URL', {
      body: {
        is_reminders: toBit(options.isReminders),
        is_user_updates: toBit(options.isUserUpdates),
        is_board_updates: toBit(options.isBoardUpdates),
        language: options.language,
      },
    });
  }

  /** Signs out locally at once. The promise resolves when the sign-out request has finished. */
  protected _logoutNow(): Promise<void> {
    // Read before `_applyLogout` removes it, since the request must name the session that is to
    // end.
    const token = this.getAuthToken() ?? '';
    const request = fetchSession('SETTINGS_AUTH_LOGOUT_URL', { token }).then(
      () => {},
      (error: VelmoAuthError) => {
        // A token that the service rejects needs no revoking, but the user wants to know what has happened.
        if (SESSION_END_CODES.includes(error.code)) this._handleSessionEnd(error.code);
        else logUnlessOffline('AuthBase#logout()')(error);
      },
    );
    // Runs while the request is still in flight, so signing out works offline too. The handlers
    // above run later in any case, so a reason is stored only after the local sign-out.
    this._applyLogout();
    return request;
  }

  /** Called after the user has been signed out because the service had ended the session. */
  protected _handleSessionEnd(reason: unknown): void {
    this._services.storage.setItem(SESSION_END_REASON_LS_KEY, reason);
  }

  /** Runs a provider-specific sign-in step, followed by the steps that all sign-ins share. */
  protected async _runLoginFlow(step: () => Promise<LoginResponse>): Promise<void> {
    this._isDurringLoginFlow = true;
    let response: LoginResponse;
    try {
      response = await step();
    } catch (error) {
      // Reset before the 'loggedOut' event, so its listeners don't find a sign-in still in
      // progress.
      this._isDurringLoginFlow = false;
      this._applyLoginFailure();
      // Errors with a known code reach the caller unchanged. Others are logged and replaced, so a
      // failed step gives the caller nothing but `VelmoAuthError`.
      if (VelmoAuthError.isVelmoAuthError(error)) throw error;
      logError(error, 'AuthBase#_runLoginFlow()');
      throw new VelmoAuthError(AuthStatusCode.UNKNOWN_ERROR, '#_runLoginFlow()');
    }
    this._isDurringLoginFlow = false;
    await this._applyLoginSuccess(response);
  }

  /**
   * `fields` is spread last and would override the common client ID and locale.
   */
  protected _requestLogin(path: SessionPath, fields: object): Promise<LoginResponse> {
    return fetchAuth<LoginResponse>(
      getSessionUrl(path),
      createAuthFetchLoginInput({ ...this._loginFields(), ...fields }),
    );
  }

  protected _assignUserDetails(details: UserDetailsRecord | null): void {
    if (details) VelmoErrorReporter.setUserLogin(details);
    else VelmoErrorReporter.setUserLogout();

    const queue = this._userDetailsQueue;
    // For the same user, merging keeps the queue and with it any changes that are still unsent.
    if (queue && details?.id === queue.getUserDetails().id) {
      queue.merge(details);
      return;
    }
    // For another user or none, the old queue is destroyed before its reference is dropped.
    queue?.destroy();
    this._userDetailsQueue = details ? this._createQueue(details) : undefined;
  }

  private _createQueue(details: UserDetailsRecord): AuthUserDetailsUpdateQueue {
    const unsent = readUnsentUserDetails(this._services.storage, details);
    // The sender uses the token that the queue passes instead of the current one, so an update
    // can't slip into a different user's session.
    const queue = new AuthUserDetailsUpdateQueue(
      details,
      (token, updates) => fetchSession('SETTINGS_AUTH_ME_URL', { method: 'PUT', token, body: updates }),
      unsent,
    );
    // The delay also lets the caller assign the new queue. `_runDetailsUpdate` reads it from the
    // field and, if called directly, would find the previous queue or none.
    if (unsent) {
      // Deferred so that pages receive the "loggedIn" event first.
      setImmediate(() =>
        this.retryUpdateUserDetails().catch(logErrorBound('AuthBase#_createQueue()', 'debug')),
      );
    }
    // Unsent changes are stored before subscribers hear of them. During a sign-in they are still
    // stored, but the event is withheld.
    queue.onChange(() => {
      this._storeUnsentUpdates(queue);
      if (!this._isDurringLoginFlow) this._emitUserDetailsUpdate();
    });
    return queue;
  }

  private _storeUnsentUpdates(queue: AuthUserDetailsUpdateQueue): void {
    storeUnsentUserDetails(this._services.storage, queue.getConfirmed(), queue.getUnsentUpdates());
  }

  private _loginFields() {
    // The locale is read at each request, so a changed language is taken into account.
    return { client_id: this._clientId, locale: this.getLocale() };
  }

  private _fetch<T = unknown>(
    path: SessionPath,
    options: Parameters<typeof fetchSession>[1] = {},
  ): Promise<T> {
    // The token comes after the options, so the current session's token wins.
    return fetchSession<T>(path, { ...options, token: this.getAuthToken() ?? '' });
  }

  /** Sends a change and then reloads the user details, so that they show what the service actually stored. */
  private async _changeOnServer(
    path: SessionPath,
    options: Parameters<typeof fetchSession>[1] = {},
  ): Promise<void> {
    // If this request fails, the reload is skipped and the shown details stay as they were.
    await this._fetch(path, options);
    await this._fetchUserDetailsFromServer();
  }

  private async _applyLoginSuccess({
    auth_token,
    new_user,
    experiments,
    client_id,
  }: LoginResponse): Promise<void> {
    this._isNewUser = new_user === true;
    // Stored first, because the fetch below reads it from storage.
    this._setAuthToken(auth_token);
    try {
      await this._fetchUserDetailsFromServer();
      this._services.abService.setExperiments(experiments, client_id);
    } catch (error) {
      // Don't clear the session if a newer sign-in has replaced this one.
      if (this.getAuthToken() === auth_token) this._applyLoginFailure();
      throw error;
    }
    // The details and experiment groups are in place by now, so 'loggedIn' listeners can rely on
    // both.
    this._triggerAuthSuccess();
  }

  /**
   * Loads the user, applies their language and replaces the details. It rejects with
   * ABORTED_BY_USER if the session has changed meanwhile, and then assigns nothing.
   */
  private async _fetchUserDetailsFromServer(): Promise<UserDetailsRecord | null> {
    const token = this.getAuthToken();
    const user = await this._fetch<UserDto>('SETTINGS_AUTH_ME_URL', { method: 'GET' });
    // Comes before the assignment, so subscribers that react to the new details find the messages
    // loaded.
    await this._applyLanguage(user.webConfig?.language);
    // Only a missing counter starts the tracking. A count of 0 is a valid value and is kept.
    const completedCounter = user.completedCounter ?? (await this._startCompletedCounter());
    // The user signed out or switched accounts while the requests were in flight.
    if (this.getAuthToken() !== token) throw new VelmoAuthError(AuthStatusCode.ABORTED_BY_USER);
    const webConfig = user.webConfig && markMissingLanguage(user.webConfig);
    // There is no `await` between the token check and this line, so the session can't change in
    // between.
    this._assignUserDetails(getUserDetailsFromUserDto({ ...user, webConfig, completedCounter }));
    return this.getUserDetails();
  }

  private async _applyLanguage(languageCode: unknown): Promise<void> {
    if (typeof languageCode !== 'string' || languageCode === this.getLocale()) return;
    try {
      await this._services.i18nLocaleLoader.loadLanguageMessages({ languageCode, setAsDefault: true });
    } catch (error) {
      // A language that can't be loaded doesn't stop the sign-in, which goes on in the present
      // one.
      VelmoErrorReporter.captureException(error);
    }
  }

  private async _startCompletedCounter(): Promise<number> {
    const { completed_counter } = await this._fetch<{ completed_counter: number }>(
      'SETTINGS_AUTH_START_TRACKING_COMPLETED_TASKS_URL',
    );
    return completed_counter;
  }

  private async _runDetailsUpdate(
    run: (queue: AuthUserDetailsUpdateQueue, token: string) => Promise<void>,
  ): Promise<void> {
    const token = this.getAuthToken();
    const queue = this._userDetailsQueue;
    // Without a session the update is dropped silently, and the promise resolves.
    if (!token || !queue) return;
    const emitStatusChange = () => this._emitters.userDetailsUpdateStatusChange.emit();
    // Started before the first event, so listeners that ask for the status see the update under
    // way. The second event follows on success and on failure alike, and `finally` passes a
    // rejection on to the caller.
    const update = run(queue, token);
    emitStatusChange();
    await update.finally(emitStatusChange);
  }

  private _setAuthToken(token: string): void {
    this._services.storage.setItem(AUTH_TOKEN_LS_KEY, token);
  }

  /**
   * Emits no sign-out event itself; the callers do so once the token and the details are gone.
   */
  private _cleanAuth(): void {
    this._services.storage.removeItem(AUTH_TOKEN_LS_KEY);
    this._assignUserDetails(null);
    this._isNewUser = false;
  }

  private _applyLoginFailure(): void {
    this._cleanAuth();
    // Sets this apart from `_applyLogout`, which leaves the experiment groups alone.
    this._services.abService.reset();
    this._triggerCleanAuth();
  }

  private _applyLogout(): void {
    this._cleanAuth();
    this._triggerCleanAuth();
  }

  private _triggerAuthSuccess(): void {
    VelmoErrorReporter.addBreadcrumb({ message: 'onAuthSuccess', category: 'auth', level: 'info' });
    this._isDurringLoginFlow = false;
    // The reason for the previous session's end is outdated now. It is removed before the event,
    // so listeners don't find it.
    this._services.storage.removeItem(SESSION_END_REASON_LS_KEY);
    this._emitAndLogErrors('loggedIn', 'AuthBase#_triggerAuthSuccess()');
  }

  private _triggerCleanAuth(): void {
    this._emitAndLogErrors('loggedOut', 'AuthBase#_triggerCleanAuth()');
  }

  private _emitUserDetailsUpdate(): void {
    this._emitters.userDetailsUpdate.emit();
  }

  /** Logs errors thrown by listeners instead of rethrowing them, so that they cannot abort a sign-in. */
  private _emitAndLogErrors(event: AuthEvent, source: string): void {
    try {
      this._emitters[event].emit();
    } catch (error) {
      logError(error, source, 'debug');
    }
  }
}

/** Returns a logger for a background request. Being offline is normal and is not logged. */
function logUnlessOffline(source: string): (error: VelmoAuthError) => void {
  return (error) => {
    if (error.code !== AuthStatusCode.NETWORK_UNAVAILABLE) logError(error, source);
  };
}
