import { type Callback, type Client, createClient, type Display, eventMask, type XEvent } from 'x11';
import { logError } from '../../../../base/logError';
import type { Unsubscribe } from '../../../DesktopShell';
import { EventListeners } from '../../../EventListeners';

const ANY_TYPE = 0;
const REPLACE = 0;
/** In 32-bit values. */
const MAX_PROPERTY_LENGTH = 0x10000;
/** In milliseconds. */
const CONNECT_TIMEOUT = 10_000;

/** A connection to the X server, with promises in place of callbacks and names in place of atoms. */
export class XConnection {
  static async connect(name = process.env.DISPLAY): Promise<XConnection> {
    const display = await new Promise<Display>((resolve, reject) => {
      setTimeout(() => reject(new Error('The X server did not reply')), CONNECT_TIMEOUT).unref();
      const client = createClient({ display: name, shm: false }, (error, opened) =>
        error ? reject(error) : resolve(opened),
      );
      // The listener stays, because an error without one would end the process.
      client.on('error', reject);
    });
    const connection = new XConnection(display);
    display.client.on('event', (event: XEvent) => connection._receive(event));
    for (const event of ['end', 'error']) {
      display.client.on(event, (error) => {
        // Protocol errors have a sequence number and leave the connection intact.
        if (error?.seq === undefined) connection._handleClosed();
      });
    }
    await connection.watchProperties(connection.root);
    return connection;
  }

  readonly root: number;

  private readonly _events = new EventListeners();
  /** The server keeps them for as long as it runs. */
  private readonly _atoms = new Map<string, Promise<number>>();
  private _isClosed = false;

  constructor(readonly display: Display) {
    this.root = display.screen[Number(display.client.screenNum)]?.root ?? 0;
  }

  /** Rejects if the server refuses the request, for example because its window has been destroyed. */
  request<T = void>(send: (client: Client, callback: Callback<T>) => void): Promise<T> {
    return new Promise((resolve, reject) => {
      const fail = () => reject(new Error('The connection to the X server has closed'));
      if (this._isClosed) {
        fail();
        return;
      }
      const off = this._events.on('close', fail);
      send(this.display.client, (error, result) => {
        off();
        if (error) reject(error);
        else resolve(result);
        return true;
      });
    });
  }

  getAtom(name: string): Promise<number> {
    const known = this._atoms.get(name);
    if (known) return known;
    const atom = this.request<number>((client, done) => client.InternAtom(false, name, done));
    this._atoms.set(name, atom);
    return atom;
  }

  /** Resolves to an empty list if the window has no such property. */
  async readNumbers(window: number, name: string): Promise<number[]> {
    const data = await this._read(window, name);
    return Array.from({ length: data.length >> 2 }, (_, index) => data.readUInt32LE(index * 4));
  }

  async readText(window: number, name: string): Promise<string> {
    return (await this._read(window, name)).toString();
  }

  async writeNumbers(window: number, name: string, type: string, values: readonly number[]): Promise<void> {
    const [property, typeAtom] = await Promise.all([this.getAtom(name), this.getAtom(type)]);
    await this.request((client, done) =>
      client.ChangeProperty(REPLACE, window, property, typeAtom, 32, values, done),
    );
  }

  async writeText(window: number, name: string, text: string): Promise<void> {
    const [property, type] = await Promise.all([this.getAtom(name), this.getAtom('UTF8_STRING')]);
    await this.request((client, done) =>
      client.ChangeProperty(REPLACE, window, property, type, 8, Buffer.from(text), done),
    );
  }

  /** Makes the server send a "PropertyNotify" event for each change to one of the window's properties. */
  watchProperties(window: number): Promise<void> {
    return this.request((client, done) =>
      client.ChangeWindowAttributes(window, { eventMask: eventMask.PropertyChange }, done),
    );
  }

  ignoreProperties(window: number): Promise<void> {
    return this.request((client, done) => client.ChangeWindowAttributes(window, { eventMask: 0 }, done));
  }

  /** Makes the server send a "CreateNotify" event for each new window, before that is displayed. */
  watchNewWindows(): Promise<void> {
    const mask = eventMask.PropertyChange | eventMask.SubstructureNotify;
    return this.request((client, done) =>
      client.ChangeWindowAttributes(this.root, { eventMask: mask }, done),
    );
  }

  /** Creates a window that is never displayed, and neither are those inside it. */
  async createInvisibleWindow(): Promise<number> {
    const id = this.display.client.AllocID();
    await this.request((client, done) =>
      client.CreateWindow(id, this.root, 0, 0, 1, 1, 0, 0, 0, 0, {}, done),
    );
    return id;
  }

  /** Moves a window into another one, and keeps its position. */
  async reparent(id: number, parent: number): Promise<void> {
    const { xPos, yPos } = await this.request<{ xPos: number; yPos: number }>((client, done) =>
      client.GetGeometry(id, done),
    );
    await this.request((client, done) => client.ReparentWindow(id, parent, xPos, yPos, done));
  }

  sendToWindowManager(event: object): Promise<void> {
    const mask = eventMask.SubstructureRedirect | eventMask.SubstructureNotify;
    return this.request((client, done) => client.SendEvent(this.root, 0, mask, event, done));
  }

  async askWindowManager(window: number, message: string, data: number[]): Promise<void> {
    const type = await this.getAtom(message);
    await this.sendToWindowManager({
      name: 'ClientMessage',
      format: 32,
      wid: window,
      message_type: type,
      data,
    });
  }

  /**
   * Calls `find` now and after each change to a watched property, until it finds something. Resolves to
   * undefined after `timeout` milliseconds.
   */
  async waitFor<T>(find: () => Promise<T | undefined>, timeout: number): Promise<T | undefined> {
    const deadline = performance.now() + timeout;
    while (performance.now() < deadline) {
      let wake = () => {};
      const changed = new Promise<void>((resolve) => {
        wake = resolve;
      });
      const releases = [this.on('PropertyNotify', wake), this._events.on('retry', wake)];
      const timer = setTimeout(wake, deadline - performance.now());
      try {
        const found = await find();
        if (found !== undefined) return found;
        await changed;
      } finally {
        for (const release of releases) release();
        clearTimeout(timer);
      }
    }
    return undefined;
  }

  /** Makes each `waitFor` call its `find` again at once. */
  retryWaits(): void {
    this._events.emit('retry');
  }

  on(
    name: 'CreateNotify' | 'PropertyNotify' | 'KeyPress' | 'KeyRelease',
    listener: (event: XEvent) => void,
  ): Unsubscribe {
    return this._events.on(name, listener);
  }

  destroy(): void {
    if (this._isClosed) return;
    this._handleClosed();
    this.display.client.terminate();
  }

  private async _read(window: number, name: string): Promise<Buffer> {
    const property = await this.getAtom(name);
    const { data } = await this.request<{ data: Buffer }>((client, done) =>
      client.GetProperty(0, window, property, ANY_TYPE, 0, MAX_PROPERTY_LENGTH, done),
    );
    return data;
  }

  private _receive(event: XEvent): void {
    try {
      this._events.emit(event.name, event);
    } catch (error) {
      logError(error, `XConnection: ${event.name}`);
    }
  }

  private _handleClosed(): void {
    this._isClosed = true;
    this._events.emit('close');
    this._events.clear();
  }
}
