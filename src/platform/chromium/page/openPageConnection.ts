import type { PageChannel } from '../../../base/PageChannel';
import type { PlainDataCodec } from '../../../base/plainData';
import type { PageMessage, ReadResponse, ShellMessage } from './PageMessage';

export interface PageConnectionSettings {
  platform: string;
  osVersion: string;
  /** The name of the global function that sends a string to the shell. */
  binding: string;
  /**
   * The name of the global that exposes the page's receiver function. The shell deletes it after reading it.
   */
  receiver: string;
  /** The response to a blocking read is fetched from this URL followed by the read's ID. */
  readUrl: string;
}

export interface OpenPageConnection {
  channel: PageChannel;
  sendToShell(message: PageMessage): void;
}

/**
 * Runs in every frame before the frame's own scripts. Returns a connection only in the top frame of the
 * application's own origin.
 *
 * This function's source is injected into pages, so it must not reference anything outside its own body.
 */
export function openPageConnection(
  settings: PageConnectionSettings,
  codec: PlainDataCodec,
): OpenPageConnection | undefined {
  const globals = globalThis as unknown as Record<string, unknown>;
  const post = globals[settings.binding] as (text: string) => void;
  delete globals[settings.binding];
  if (self !== top || self.origin !== 'https://localhost') return undefined;

  // Captured before the page's scripts can replace them.
  const { apply } = Reflect;
  const { open, send } = XMLHttpRequest.prototype;
  const NativeRequest = XMLHttpRequest;
  const createId = crypto.randomUUID.bind(crypto);
  const report = reportError;
  const startFetch = fetch.bind(globalThis);
  const readText = Response.prototype.text;

  const listeners = new Map<string, Set<(...parameters: never[]) => void>>();
  const requests = new Map<string, { resolve: (value: unknown) => void; reject: (error: Error) => void }>();

  const sendToShell = (message: PageMessage): void => post(codec.encode(message));

  function settle(id: string, error: string | null, value: unknown): void {
    const request = requests.get(id);
    requests.delete(id);
    if (error === null) request?.resolve(value);
    else request?.reject(new Error(error));
  }

  function receive(text: string): void {
    const message = codec.decode(text) as ShellMessage;
    if (message[0] === 'response') {
      settle(message[1], message[2], message[3]);
      return;
    }
    const [, name, parameters] = message;
    for (const listener of [...(listeners.get(name) ?? [])]) {
      try {
        listener(...(parameters as never[]));
      } catch (error) {
        report(error);
      }
    }
  }

  function decodeValues(text: string): unknown[] {
    const { error, values } = codec.decode(text) as ReadResponse;
    if (error !== null) throw new Error(error);
    return values;
  }

  /** Returns the value of each call. */
  function read(calls: [message: string, parameters: unknown[]][]): unknown[] {
    // The read is sent like any other message to preserve ordering. Only the response uses synchronous XHR.
    const id = createId();
    sendToShell(['read', id, calls]);
    const request = new NativeRequest();
    apply(open, request, ['GET', settings.readUrl + id, false]);
    apply(send, request, []);
    return decodeValues(request.responseText);
  }

  const channel: PageChannel = Object.freeze({
    platform: settings.platform,
    osVersion: settings.osVersion,
    send(message: string, ...parameters: unknown[]): void {
      sendToShell(['send', message, parameters]);
    },
    read(message: string, ...parameters: unknown[]): unknown {
      return read([[message, parameters]])[0];
    },
    readAll(messages: readonly string[]): unknown[] {
      return read(messages.map((message) => [message, []]));
    },
    async load(message: string, ...parameters: unknown[]): Promise<unknown> {
      const id = createId();
      sendToShell(['read', id, [[message, parameters]]]);
      const response = await startFetch(settings.readUrl + id);
      return decodeValues(await apply(readText, response, []))[0];
    },
    request(message: string, ...parameters: unknown[]): Promise<unknown> {
      return new Promise((resolve, reject) => {
        const id = createId();
        sendToShell(['request', id, message, parameters]);
        requests.set(id, { resolve, reject });
      });
    },
    on(message: string, listener: (...parameters: never[]) => void): () => void {
      const own = listeners.get(message) ?? new Set();
      listeners.set(message, own.add(listener));
      return () => own.delete(listener);
    },
  });

  Object.defineProperty(globalThis, settings.receiver, { value: receive, configurable: true });
  sendToShell(['hello', document.hasFocus()]);
  return { channel, sendToShell };
}
