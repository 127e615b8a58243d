/*
 * Passes messages between the pages and the handlers of the main process. A page's message enters
 * through `receive`, which either queues it while messages are held or hands it to the handlers
 * registered for its kind and name. Sends can have several handlers and get no response, while
 * reads and requests have one handler and are answered by ID, with an error text if it fails. In
 * the other direction, `broadcast` encodes a message once and delivers the same text to each
 * window.
 */
import { EncodedData } from '../../base/EncodedData';
import { logError } from '../../base/logError';
import { encodePlainData } from '../../base/plainData';
import type { ShellMessages, ShellWindow, Unsubscribe } from '../DesktopShell';
import type { PageMessage, ReadResponse, ShellMessage } from './page/PageMessage';

type Handler = (sender: ShellWindow, ...parameters: unknown[]) => unknown;

/** The window methods that `ChromiumMessages` needs. */
export interface MessageWindow extends ShellWindow {
  deliver(text: string): void;
  /**
   * `error` is null if the request succeeded. Otherwise it holds the error's text, and `value` is
   * undefined.
   */
  respond(id: string, error: string | null, value: unknown): void;
  /** Responds to a read. The page fetches the response, and may be blocked until then. */
  respondToRead(id: string, response: EncodedData): void;
}

const getErrorText = (error: unknown): string => (error instanceof Error ? error.message : String(error));

/** Routes each message from a page to its handler in the main process. */
export class ChromiumMessages implements ShellMessages {
  private readonly _sends = new Map<string, Set<Handler>>();
  private readonly _reads = new Map<string, Handler>();
  private readonly _requests = new Map<string, Handler>();
  /** Defined while messages are held. */
  private _held: { sender: MessageWindow; message: PageMessage }[] | undefined;

  /**
   * Called again for each broadcast, so that windows opened since the last one are included.
   */
  constructor(private readonly _getWindows: () => Iterable<MessageWindow>) {}

  onSend(message: string, handler: Handler): Unsubscribe {
    const handlers = this._sends.get(message) ?? new Set();
    this._sends.set(message, handlers.add(handler));
    return () => handlers.delete(handler);
  }

  onRead(message: string, handler: Handler): Unsubscribe {
    return register(this._reads, message, handler);
  }

  onRequest(message: string, handler: Handler): Unsubscribe {
    return register(this._requests, message, handler);
  }

  get isHeld(): boolean {
    return this._held !== undefined;
  }

  hold(): () => void {
    // A hold that is already active keeps its queue, so no waiting message is lost.
    this._held ??= [];
    return () => {
      const held = this._held ?? [];
      // This must come before the loop. Otherwise `receive` would put each message back into the
      // list that is being iterated, and the loop would never end.
      this._held = undefined;
      for (const { sender, message } of held) this.receive(sender, message);
    };
  }

  broadcast(message: string, ...parameters: unknown[]): void {
    const text = encodeMessage(message, parameters);
    for (const window of this._getWindows()) window.deliver(text);
  }

  receive(sender: MessageWindow, message: PageMessage): void {
    // Reads are held too, so a page that waits for one stays blocked until the release.
    if (this._held) {
      this._held.push({ sender, message });
    } else if (message[0] === 'send') {
      this._send(sender, message[1], message[2]);
    } else if (message[0] === 'read') {
      this._read(sender, message[1], message[2]);
    } else if (message[0] === 'request') {
      // Not awaited, so a slow request doesn't delay later messages. Responses can therefore leave
      // in a different order, and the ID tells them apart.
      void this._request(sender, message[1], message[2], message[3]);
    }
  }

  private _send(sender: ShellWindow, name: string, parameters: unknown[]): void {
    // Iterates over a copy, so a handler can subscribe or unsubscribe others without changing who
    // gets this message.
    for (const handler of [...(this._sends.get(name) ?? [])]) {
      try {
        handler(sender, ...parameters);
      } catch (error) {
        // Only log the error: the page expects no response, and later messages must still be handled.
        logError(error, name);
      }
    }
  }

  /** Responds even if the handler throws, because the page would otherwise be blocked forever. */
  private _read(
    sender: MessageWindow,
    id: string,
    calls: readonly (readonly [name: string, parameters: unknown[]])[],
  ): void {
    let response: ReadResponse;
    try {
      // One message can carry several reads, and the values keep the order of the calls. If one
      // throws, the later ones don't run and the page gets only the error.
      const values = calls.map(([name, parameters]) => find(this._reads, name)(sender, ...parameters));
      response = { error: null, values };
    } catch (error) {
      response = { error: getErrorText(error), values: [] };
    }
    sender.respondToRead(
      id,
      EncodedData.fromObject({ ...response, values: EncodedData.fromList(response.values) }),
    );
  }

  private async _request(
    sender: MessageWindow,
    id: string,
    name: string,
    parameters: unknown[],
  ): Promise<void> {
    try {
      // The lookup and the `await` are inside the `try`, so a missing handler, a throw and a
      // rejected promise all reach the page as an error.
      sender.respond(id, null, await find(this._requests, name)(sender, ...parameters));
    } catch (error) {
      sender.respond(id, getErrorText(error), undefined);
    }
  }
}

export function encodeMessage(message: string, parameters: unknown[]): string {
  return encodePlainData(['message', message, parameters] satisfies ShellMessage);
}

function register(handlers: Map<string, Handler>, message: string, handler: Handler): Unsubscribe {
  // A read or request has a single answer, so a second handler is refused instead of replacing the
  // first.
  if (handlers.has(message)) throw new Error(`ChromiumMessages: "${message}" already has a handler`);
  handlers.set(message, handler);
  return () => {
    // If this handler was removed and another registered under the name, calling the old function
    // again must not remove the new one.
    if (handlers.get(message) === handler) handlers.delete(message);
  };
}

function find(handlers: Map<string, Handler>, message: string): Handler {
  const handler = handlers.get(message);
  if (!handler) throw new Error(`No handler for "${message}"`);
  return handler;
}
