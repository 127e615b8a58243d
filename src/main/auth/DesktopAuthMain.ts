import { Cleanup } from '../../base/Cleanup';
import { VelmoAuthError } from '../../model/errors/VelmoAuthError';
import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import type { ShellMessages } from '../../platform/DesktopShell';
import type { AuthEvent } from './AuthBase';
import type { AuthDesktop } from './AuthDesktop';
import { AUTH_COMMANDS, AUTH_PLAIN_COMMANDS, runAuthCommand } from './authCommands';

const EVENTS: readonly AuthEvent[] = [
  'loggedIn',
  'loggedOut',
  'userDetailsUpdate',
  'userDetailsUpdateStatusChange',
];
const BROWSER_SIGN_INS = ['loginWithApple', 'loginWithFacebook', 'loginWithGoogle'];

interface Options {
  auth: AuthDesktop;
  messages: ShellMessages;
  /** Refocuses the application after a sign-in that took place in another window or program. */
  bringToFront: () => void;
}

/** Exposes the session to pages over IPC. */
export class DesktopAuthMain {
  static create(options: Options): DesktopAuthMain {
    const { auth, messages } = options;
    const instance = new DesktopAuthMain(options);
    const { _cleanup } = instance;
    _cleanup.add(messages.onRequest(DesktopIpcAction.AUTH_READ, () => instance._readSnapshot()));
    _cleanup.add(
      messages.onRequest(DesktopIpcAction.AUTH_COMMAND, (_, payload) => instance._runCommand(payload)),
    );
    _cleanup.add(
      messages.onRequest(DesktopIpcAction.AUTH_PLAIN_COMMAND, (_, payload) =>
        runAuthCommand(auth, AUTH_PLAIN_COMMANDS, payload),
      ),
    );
    for (const eventType of EVENTS) {
      _cleanup.add(
        auth.subscribe(eventType, () =>
          messages.broadcast(DesktopIpcAction.AUTH_EVENT, { eventType, ...instance._readSnapshot() }),
        ),
      );
    }
    _cleanup.add(
      auth.onUserDetailsAssign(() =>
        messages.broadcast(DesktopIpcAction.AUTH_ASSIGN_USER_DETAILS, instance._readSnapshot()),
      ),
    );
    return instance;
  }

  private readonly _cleanup = new Cleanup();

  constructor(private readonly _options: Options) {}

  destroy(): void {
    this._cleanup.run();
  }

  private _readSnapshot() {
    const { auth } = this._options;
    return {
      isLoggedIn: auth.isLoggedIn(),
      userDetails: auth.getUserDetails(),
      userDetailsUpdateStatus: auth.getUpdateUserDetailsStatus(),
      hasRefusedUpdate: auth.hasRefusedUserDetailsUpdate(),
      isNewUser: auth.isNewUser(),
    };
  }

  private async _runCommand(payload: unknown): Promise<unknown> {
    const { auth, bringToFront } = this._options;
    try {
      const result = await runAuthCommand(auth, AUTH_COMMANDS, payload);
      if (BROWSER_SIGN_INS.includes((payload as { command: string }).command)) bringToFront();
      return result;
    } catch (error) {
      if (!VelmoAuthError.isVelmoAuthError(error)) throw error;
      // Returned instead of thrown, because a thrown error would lose its code on the way to the page.
      return { isVelmoAuthError: true, code: error.code, message: error.message };
    }
  }
}
