import type { PageChannel } from '../../base/PageChannel';
import type { PlainDataCodec } from '../../base/plainData';

export interface PageChannelSettings {
  platform: string;
  osVersion: string;
  /** The page's way out: a global function that takes one text. */
  binding: string;
  /** The global under which the shell finds the page's way in; it takes it away at once. */
  receiver: string;
  /** The answer to a blocking read is fetched below this address. */
  readAddress: string;
}

/** What a page tells its shell. */
export type PageMessage =
  | ['hello', prefersDark: boolean]
  | ['theme', prefersDark: boolean]
  | ['focus' | 'blur']
  | ['send', message: string, parameters: unknown[]]
  | ['request' | 'read', id: string, message: string, parameters: unknown[]];

/** What the shell tells a page. */
export type ShellMessage =
  | ['message', message: string, parameters: unknown[]]
  | ['answer', id: string, error: string | null, value: unknown];

/**
 * Runs in every frame before the page's scripts, and hands the channel to the bridge only in the top frame of the
 * application's own origin.
 *
 * Its source is sent into the page, so it uses nothing from outside its own body.
 */
export function installPageChannel(
  settings: PageChannelSettings,
  codec: PlainDataCodec,
  bridge: (channel: PageChannel) => void,
): void {
  const globals = globalThis as unknown as Record<string, unknown>;
  const post = globals[settings.binding] as (text: string) => void;
  delete globals[settings.binding];
  if (self !== top || self.origin !== 'https://localhost') return;

  // Taken before any script of the page could replace them.
  const { apply } = Reflect;
  const { open, send } = XMLHttpRequest.prototype;
  const randomUuid = crypto.randomUUID.bind(crypto);
  const NativeRequest = XMLHttpRequest;
  const report = reportError;

  const listeners = new Map<string, Set<(...parameters: never[]) => void>>();
  const requests = new Map<string, { resolve: (value: unknown) => void; reject: (error: Error) => void }>();

  const tell = (message: PageMessage): void => post(codec.encode(message));

  function receive(text: string): void {
    const message = codec.decode(text) as ShellMessage;
    if (message[0] === 'answer') {
      const [, id, error, value] = message;
      const request = requests.get(id);
      requests.delete(id);
      if (error === null) request?.resolve(value);
      else request?.reject(new Error(error));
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

  const channel: PageChannel = Object.freeze({
    platform: settings.platform,
    osVersion: settings.osVersion,
    send(message: string, ...parameters: unknown[]): void {
      tell(['send', message, parameters]);
    },
    read(message: string, ...parameters: unknown[]): unknown {
      // The question takes the same road as all sends, which keeps their order; only its answer is fetched.
      const id = randomUuid();
      tell(['read', id, message, parameters]);
      const request = new NativeRequest();
      apply(open, request, ['GET', settings.readAddress + id, false]);
      apply(send, request, []);
      const [, , error, value] = codec.decode(request.responseText) as ShellMessage & { 0: 'answer' };
      if (error !== null) throw new Error(error as string);
      return value;
    },
    request(message: string, ...parameters: unknown[]): Promise<unknown> {
      return new Promise((resolve, reject) => {
        const id = randomUuid();
        tell(['request', id, message, parameters]);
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
  const darkTheme = matchMedia('(prefers-color-scheme: dark)');
  tell(['hello', darkTheme.matches]);
  darkTheme.addEventListener('change', () => tell(['theme', darkTheme.matches]));
  addEventListener('focus', () => tell(['focus']));
  addEventListener('blur', () => tell(['blur']));
  bridge(channel);
}
