/*
 * Carries messages between a main process and its pages, and holds them back until the test lets
 * them arrive. Each page has two queues, one per direction, whose entries are closures that run a
 * handler or the page's listeners. Sends and broadcasts only fill the queues, while a read calls
 * its handler at once. All pages share one map of handlers, which is consulted on delivery.
 */
import { EncodedData } from '../../src/base/EncodedData';
import type { PageChannel } from '../../src/base/PageChannel';
import { decodePlainData, encodePlainData } from '../../src/base/plainData';
import type { ShellMessages, ShellWindow } from '../../src/platform/DesktopShell';

type Handler = (window: ShellWindow, ...parameters: unknown[]) => unknown;
type Listener = (...parameters: never[]) => void;

interface Page {
  listeners: Map<string, Set<Listener>>;
  toMain: (() => void)[];
  toPage: (() => void)[];
}

/** In-memory IPC between the main process and its pages. Messages are copied and queued until delivered. */
export class SimulatedIpc implements ShellMessages {
  private readonly _handlers = new Map<string, Handler>();
  private readonly _pages: Page[] = [];

  open(): PageChannel {
    const page: Page = { listeners: new Map(), toMain: [], toPage: [] };
    this._pages.push(page);
    const call = (message: string, parameters: unknown[]) =>
      this._handlers.get(message)?.({} as ShellWindow, ...parameters);
    const channel: PageChannel = {
      platform: 'win32',
      osVersion: '10',
      send: (message, ...parameters) => {
        const copy = encodePlainData(parameters);
        page.toMain.push(() => call(message, decodePlainData(copy) as unknown[]));
      },
      read: (message, ...parameters) => {
        // What this page sent earlier runs first, so a read sees the effects of the page's own
        // writes. `splice(0)` empties the queue beforehand, so a message that a handler adds to it
        // waits for the next delivery.
        for (const deliverMessage of page.toMain.splice(0)) deliverMessage();
        return decodePlainData(EncodedData.of(call(message, parameters)).toText());
      },
      readAll: (messages) => messages.map((message) => channel.read(message)),
      load: async (message, ...parameters) => channel.read(message, ...parameters),
      request: async () => undefined,
      on: (message, listener) => {
        const listeners = page.listeners.get(message) ?? new Set();
        page.listeners.set(message, listeners.add(listener));
        return () => listeners.delete(listener);
      },
    };
    return channel;
  }

  /** Delivers the messages in one queue (one direction of one page). `choose` returns the queue's index. */
  deliver(choose: (count: number) => number): void {
    // The two directions alternate, so with two pages index 3 is what the second page is about to
    // receive. Without pages, `choose` gets 0 and nothing is delivered.
    const queues = this._pages.flatMap(({ toMain, toPage }) => [toMain, toPage]);
    const queue = queues[choose(queues.length)];
    for (const deliverMessage of queue?.splice(0) ?? []) deliverMessage();
  }

  /** Delivers the messages that one page has sent, but none that it is about to receive. */
  deliverWritesOf(pageIndex: number): void {
    for (const deliverMessage of this._pages[pageIndex]?.toMain.splice(0) ?? []) deliverMessage();
  }

  hasUndeliveredWrites(): boolean {
    return this._pages.some(({ toMain }) => toMain.length > 0);
  }

  deliverAll(): void {
    for (const { toMain, toPage } of this._pages) {
      // A page's writes go first, so what their handlers broadcast still reaches this page in the
      // same pass.
      for (const deliverMessage of toMain.splice(0)) deliverMessage();
      for (const deliverMessage of toPage.splice(0)) deliverMessage();
    }
  }

  onSend(message: string, handler: Handler): () => void {
    this._handlers.set(message, handler);
    return () => this._handlers.delete(message);
  }

  /**
   * Uses the same map as `onSend`, so a message name has one handler and a later registration
   * replaces it.
   */
  onRead = this.onSend;

  onRequest = this.onSend;

  broadcast(message: string, ...parameters: unknown[]): void {
    if (this._pages.length === 0) return;
    // Encoding here fixes the values as they are at the time of the broadcast. Each page then
    // decodes objects of its own.
    const copy = encodePlainData(parameters);
    for (const page of this._pages) {
      page.toPage.push(() => {
        const values = decodePlainData(copy) as never[];
        for (const listener of page.listeners.get(message) ?? []) listener(...values);
      });
    }
  }
}
