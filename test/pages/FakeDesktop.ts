/*
 * Plays the main process in memory, so that a page can run against it through the `PageChannel`
 * methods. The page reads synchronously with `read` and `readAll`, gets promises from `load` and
 * `request`, writes with `send`, and subscribes with `on`. The storage messages and the session
 * share the map `stored`: whether the user is logged in depends on the token's key being there. A
 * test changes the state through `signIn`, `signOut` or the fields, and `broadcast` carries events
 * to the listeners registered until then.
 */
import type { PageChannel } from '../../src/base/PageChannel';
import type { AuthEvent } from '../../src/bridge/DesktopAuthPrerender';
import { AUTH_TOKEN_LS_KEY } from '../../src/model/config/storageKeys';
import type { AuthStatusCode } from '../../src/model/enums/AuthStatusCode';
import { VelmoAuthError } from '../../src/model/errors/VelmoAuthError';
import { DesktopIpcAction } from '../../src/model/ipc/DesktopIpcAction';
import { DesktopStorageConfig } from '../../src/model/ipc/DesktopStorageConfig';
import { UserDetailsRecord } from '../../src/model/records/UserDetailsRecord';
import { mapKinds } from '../../src/model/store/mapKinds';

/**
 * With `never[]` as parameters, functions of any signature can be assigned to this type. In
 * return, each call has to cast its arguments.
 */
type Listener = (...parameters: never[]) => void;
type Command = (...parameters: never[]) => unknown;

interface SessionCommand {
  command: string;
  parameters: unknown[];
}

/** A fake main process for the page under test. Tests define the auth commands' behaviour in `commands`. */
export class FakeDesktop implements PageChannel {
  readonly platform = 'win32';
  readonly osVersion = '10';
  readonly stored = new Map<string, string>();
  /** The auth commands that the page has sent, each followed by its arguments. */
  readonly sent: unknown[][] = [];
  commands: Record<string, Command> = {};
  userDetails: UserDetailsRecord | null = null;
  /** Without a token, the push registration stays pending. */
  pushToken: string | undefined;
  isMuted = false;
  dismissedRefusals = 0;
  isOnline = true;
  private readonly _listeners = new Map<string, Set<Listener>>();

  /**
   * The token and the details are set before the event is emitted, because the event carries the
   * session as it is at that moment. In the reverse order, listeners would be told `loggedIn` with
   * `isLoggedIn: false`. Without listeners the event is lost, but the state remains for a later
   * `AUTH_READ`.
   */
  signIn(details: Partial<UserDetailsRecord> = {}): void {
    this.stored.set(AUTH_TOKEN_LS_KEY, 'a token');
    this.userDetails = UserDetailsRecord.create({
      id: 'ada',
      email: 'ada@example.com',
      name: 'Ada',
      ...details,
    });
    this.emitAuthEvent('loggedIn');
  }

  signOut(): void {
    this.stored.delete(AUTH_TOKEN_LS_KEY);
    this.userDetails = null;
    this.emitAuthEvent('loggedOut');
  }

  emitAuthEvent(eventType: AuthEvent): void {
    this.broadcast(DesktopIpcAction.AUTH_EVENT, { eventType, ...this._readSession() });
  }

  broadcast(message: string, ...parameters: unknown[]): void {
    for (const listener of this._listeners.get(message) ?? []) listener(...(parameters as never[]));
  }

  readAll(messages: readonly string[]): unknown[] {
    return messages.map((message) => this.read(message));
  }

  async load(message: string): Promise<unknown> {
    return this.read(message);
  }

  on(message: string, listener: Listener): () => void {
    // Listeners are kept in a set, so a function registered twice for a message is called once,
    // and the first unsubscription removes it altogether.
    const listeners = this._listeners.get(message) ?? new Set();
    this._listeners.set(message, listeners.add(listener));
    return () => listeners.delete(listener);
  }

  /**
   * Messages other than these three are ignored without an error, unlike in `read`.
   */
  send(message: string, ...parameters: unknown[]): void {
    const [key, value] = parameters as [string, string];
    if (message === DesktopStorageConfig.SET) this.stored.set(key, value);
    if (message === DesktopStorageConfig.DELETE) this.stored.delete(key);
    if (message === DesktopIpcAction.NOTIFICATIONS_SET_MUTE) {
      this.isMuted = (parameters[0] as { isMuted: boolean }).isMuted;
    }
  }

  read(message: string, parameter?: unknown): unknown {
    switch (message) {
      case DesktopStorageConfig.GET:
        // Only a missing key gives null. `??` lets a stored empty string through, which `||` would
        // turn into null.
        return { error: null, value: this.stored.get(parameter as string) ?? null };
      case DesktopStorageConfig.GET_ALL:
        // Tests store values after the page has read them all, so they share the map.
        return this.stored;
      case DesktopStorageConfig.KEY_INDEX:
        // The index follows the map's insertion order. With the keys "a" and "b", index 1 gives
        // "b" and index 2 gives null. Deleting "a" moves "b" to index 0.
        return { error: null, value: [...this.stored.keys()][parameter as number] ?? null };
      case DesktopStorageConfig.SIZE:
        return this.stored.size;
      case DesktopIpcAction.NOTIFICATIONS_READ_MUTE:
        return { isMuted: this.isMuted };
      case DesktopIpcAction.READ_SYNC:
        return { ...mapKinds(() => []), lastUpdateDate: 0, clientSyncCounter: 0, isOnline: this.isOnline };
      default:
        // A synchronous read has no sensible default, so an unexpected message fails at once and
        // names itself.
        throw new Error(`FakeDesktop#read(): ${message}`);
    }
  }

  async request(message: string, parameter?: unknown): Promise<unknown> {
    if (message === DesktopIpcAction.AUTH_COMMAND) {
      const { command, parameters } = parameter as SessionCommand;
      // Recorded before the first `await`, so a test finds the command here as soon as the page
      // has called `request`. The command "x" with the parameters 1 and 2 becomes `['x', 1, 2]`.
      this.sent.push([command, ...parameters]);
    }
    // Real responses are always asynchronous.
    await Promise.resolve();
    switch (message) {
      case DesktopStorageConfig.GET_ASYNC:
        return this.stored.get(parameter as string) ?? null;
      case DesktopIpcAction.FCM_REGISTER:
        // The empty promise never settles, and since an async method adopts the promise it
        // returns, the page's request stays pending too.
        return this.pushToken === undefined ? new Promise(() => {}) : { token: this.pushToken };
      case DesktopIpcAction.AUTH_READ:
        // Read after the `await` above, so the response includes changes made synchronously right
        // after the request.
        return this._readSession();
      case DesktopIpcAction.AUTH_COMMAND:
        return this._runCommand(parameter as SessionCommand);
      case DesktopIpcAction.AUTH_PLAIN_COMMAND:
        if ((parameter as SessionCommand).command === 'dismissRefusedUserDetailsUpdate')
          this.dismissedRefusals++;
        return undefined;
      default:
        return undefined;
    }
  }

  private _readSession() {
    return {
      isLoggedIn: this.stored.has(AUTH_TOKEN_LS_KEY),
      userDetails: this.userDetails,
      userDetailsUpdateStatus: 'idle',
      hasRefusedUpdate: false,
      isNewUser: false,
    };
  }

  /**
   * Turns a `VelmoAuthError` into a plain object that resolves the request, while any other error
   * rejects it. A command that the test has not defined resolves with undefined.
   */
  private async _runCommand({ command, parameters }: SessionCommand) {
    try {
      // The `await` matters: without it, the rejection of an asynchronous command would bypass the
      // `catch` below.
      return await this.commands[command]?.(...(parameters as never[]));
    } catch (error) {
      if (!VelmoAuthError.isVelmoAuthError(error)) throw error;
      return { isVelmoAuthError: true, code: error.code, message: error.message };
    }
  }
}

/** Creates an auth command that fails with the given code. */
export function rejectWith(code: AuthStatusCode): Command {
  // Throws only when the command runs, inside the `try` of `_runCommand`, and creates a new error
  // for each call.
  return () => {
    throw new VelmoAuthError(code);
  };
}
