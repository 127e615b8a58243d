/*
 * Lets the application call other programs over D-Bus, listen to their signals and answer calls to
 * the objects that it serves. Outgoing messages pass through `_send`, which numbers them. Incoming
 * ones pass through `_receive`, which matches a reply to its pending call by that number, hands a
 * signal to the listeners for its interface and member, and answers a call from the object at its
 * path. When the socket closes, the pending calls are rejected and the owner listeners hear that
 * their names have no owner.
 */
import { once } from 'node:events';
import { connect } from 'node:net';
import { join } from 'node:path';
import { type Connection, createConnection, type Message } from '@homebridge/dbus-native';
import { logError } from '../../../../base/logError';
import type { Unsubscribe } from '../../../DesktopShell';
import { EventListeners } from '../../../EventListeners';

/** A value together with its D-Bus type. */
export type Variant = [signature: string, value: unknown];
/** The arguments or results of a call, after their D-Bus types. */
export type Body = [signature: string, ...values: unknown[]];

export interface BusAddress {
  destination: string;
  path: string;
  interface: string;
}

/**
 * `getProperties` runs again for each request, so a panel reads the current values. A method that
 * returns undefined is answered with an empty reply.
 */
export interface BusObject {
  getProperties(): Record<string, Variant>;
  methods: Record<string, (...parameters: never[]) => Body | undefined>;
}

export interface Reply {
  /** The unique name of the connection that replied. */
  sender: string;
  values: unknown[];
}

enum MessageType {
  CALL = 1,
  REPLY = 2,
  ERROR = 3,
  SIGNAL = 4,
}

const BUS: BusAddress = {
  destination: 'org.freedesktop.DBus',
  path: '/org/freedesktop/DBus',
  interface: 'org.freedesktop.DBus',
};
const PROPERTIES = 'org.freedesktop.DBus.Properties';
/** In milliseconds. The bus waits forever for a program that has hung. */
const CALL_TIMEOUT = 10_000;

/**
 * A connection to the desktop's D-Bus session bus. It dispatches calls itself, because the package's
 * dispatcher throws an uncaught exception when a panel asks for a property that doesn't exist.
 */
export class SessionBus {
  static async connect(environment = process.env): Promise<SessionBus> {
    const stream = connect(findSocket(environment));
    await once(stream, 'connect');
    const bus = new SessionBus(createConnection({ stream }));
    // The listeners must be in place before `Hello`, whose reply arrives through `_receive`.
    bus._connection.on('message', (message) => bus._receive(message));
    // Destroying the stream makes it emit `close`, so errors and ordinary disconnections both end
    // in `_handleClosed`.
    bus._connection.on('error', () => stream.destroy());
    stream.on('close', () => bus._handleClosed());
    try {
      // The bus accepts no other message before this one. If it fails, the caller never gets an
      // object to destroy, so the socket is closed here.
      await bus.call(BUS, 'Hello');
    } catch (error) {
      stream.destroy();
      throw error;
    }
    return bus;
  }

  private readonly _events = new EventListeners();
  private readonly _objects = new Map<string, BusObject>();
  /**
   * The calls that await a response, by serial. Each entry is removed by whatever settles it
   * first: a reply, an error, the timeout or the closing of the bus.
   */
  private readonly _calls = new Map<number, (response: Message | Error) => void>();
  /**
   * Incremented before use, so the first serial is 1. D-Bus forbids 0, which lets `_receive` use 0
   * for a response that names no call.
   */
  private _lastSerial = 0;
  private _isClosed = false;

  constructor(private readonly _connection: Connection) {}

  call(address: BusAddress, member: string, body?: Body): Promise<Reply> {
    return new Promise((resolve, reject) => {
      // Throwing inside the executor rejects the promise, so callers have a single way to handle
      // failure.
      if (this._isClosed) throw new Error('The session bus has closed');
      const serial = this._send({ type: MessageType.CALL, ...address, member }, body);
      const settle = (response: Message | Error) => {
        clearTimeout(timer);
        this._calls.delete(serial);
        if (response instanceof Error) reject(response);
        else if (response.type === MessageType.ERROR) reject(new Error(response.errorName));
        else resolve({ sender: response.sender ?? '', values: response.body ?? [] });
      };
      // A reply that comes after the timeout finds no entry in `_calls` and is ignored.
      const timer = setTimeout(() => settle(new Error(`${address.destination} did not reply`)), CALL_TIMEOUT);
      this._calls.set(serial, settle);
    });
  }

  /** Resolves to the unique name of the connection that has the name, or to undefined if none has it. */
  findOwner(name: string): Promise<string | undefined> {
    // A failed lookup, even one that timed out, counts as having no owner.
    return this.call(BUS, 'GetNameOwner', ['s', name]).then(
      ({ values }) => values[0] as string,
      () => undefined,
    );
  }

  async requestName(name: string): Promise<void> {
    await this.call(BUS, 'RequestName', ['su', name, 0]);
  }

  async releaseName(name: string): Promise<void> {
    await this.call(BUS, 'ReleaseName', ['s', name]);
  }

  /** Any program can send a signal, so the listener must check the sender. */
  onSignal(
    interfaceName: string,
    member: string,
    listener: (sender: string, ...values: never[]) => void,
  ): Unsubscribe {
    const rule = `type='signal',interface='${interfaceName}',member='${member}'`;
    // Not awaited: the bus handles messages in order, so a `findOwner` sent after subscribing
    // leaves no gap in which a change could be missed.
    this.call(BUS, 'AddMatch', ['s', rule]).catch(logError.bound('SessionBus#onSignal()', 'info'));
    return this._events.on(`${interfaceName}.${member}`, listener);
  }

  /** The owner is undefined when no program has the name any more, or when the bus itself has closed. */
  onOwnerChange(name: string, listener: (owner: string | undefined) => void): void {
    this.onSignal(
      BUS.interface,
      'NameOwnerChanged',
      (sender, changed: string, _old: string, owner: string) => {
        // The rule matches the changes of every name on the bus, so the others are filtered out
        // here.
        if (sender === BUS.destination && changed === name) listener(owner || undefined);
      },
    );
    this._events.on('close', () => listener(undefined));
  }

  serve(path: string, object: BusObject): Unsubscribe {
    this._objects.set(path, object);
    return () => this._objects.delete(path);
  }

  /**
   * Without a destination, the signal goes to whichever programs have asked for it. After the bus
   * has closed, it is dropped silently.
   */
  emitSignal(path: string, interfaceName: string, member: string, body?: Body): void {
    this._send({ type: MessageType.SIGNAL, path, interface: interfaceName, member }, body);
  }

  /** Messages that have been sent are still delivered. */
  destroy(): void {
    // Cleared first, so that the `close` event that follows doesn't tell the listeners that the
    // owners are gone.
    this._events.clear();
    this._isClosed = true;
    this._connection.end();
  }

  private _send(message: Omit<Message, 'serial'>, body?: Body): number {
    const serial = ++this._lastSerial;
    if (this._isClosed) return serial;
    // The body `['s', name]` is sent as the signature `s` and the values `[name]`. Without a body,
    // both fields are left out.
    this._connection.message({
      ...message,
      serial,
      ...(body && { signature: body[0], body: body.slice(1) }),
    });
    return serial;
  }

  private _receive(message: Message): void {
    try {
      if (message.type === MessageType.CALL) this._respond(message);
      else if (message.type === MessageType.SIGNAL) {
        this._events.emit(`${message.interface}.${message.member}`, message.sender, ...(message.body ?? []));
      } else this._calls.get(message.replySerial ?? 0)?.(message);
    } catch (error) {
      logError(error, 'SessionBus');
    }
  }

  private _respond(call: Message): void {
    const recipient = { destination: call.sender, replySerial: call.serial };
    try {
      // `_dispatch` runs before `_send`, so if it throws, the caller receives only the error
      // below.
      this._send({ type: MessageType.REPLY, ...recipient }, this._dispatch(call));
    } catch (error) {
      // Panels may ask for members that don't exist. They get an error reply, but only real
      // failures are logged.
      const isUnknown = error instanceof UnknownMemberError;
      if (!isUnknown) logError(error, `SessionBus: ${call.member}`);
      const errorName = `org.freedesktop.DBus.Error.${isUnknown ? 'UnknownMethod' : 'Failed'}`;
      this._send({ type: MessageType.ERROR, ...recipient, errorName }, ['s', `${call.member} failed`]);
    }
  }

  private _dispatch({
    path = '',
    interface: interfaceName,
    member = '',
    body = [],
  }: Message): Body | undefined {
    const object = this._objects.get(path);
    if (!object) throw new UnknownMemberError();
    // A method is found by path and member alone, whatever interface the caller names.
    if (interfaceName !== PROPERTIES) return findMember(object.methods, member)(...(body as never[]));
    if (member === 'GetAll') return ['a{sv}', Object.entries(object.getProperties())];
    // The parameters are the interface and then the property. For `Id` of the tray icon, the reply
    // is `['v', ['s', 'velmo']]`.
    if (member === 'Get') return ['v', findMember(object.getProperties(), String(body[1]))];
    throw new UnknownMemberError();
  }

  private _handleClosed(): void {
    // Set before anything is notified, so that a call made by a `close` listener is rejected at
    // once instead of waiting for its timeout.
    this._isClosed = true;
    for (const settle of [...this._calls.values()]) settle(new Error('The session bus has closed'));
    this._events.emit('close');
  }
}

class UnknownMemberError extends Error {}

/**
 * Checks own keys only, so that a caller cannot reach inherited members such as `toString`.
 */
function findMember<T>(members: Record<string, T>, name: string): T {
  if (!Object.hasOwn(members, name)) throw new UnknownMemberError();
  return members[name] as T;
}

/**
 * An address can list several servers, separated by semicolons, and the first usable Unix socket
 * is taken. `unix:path=/run/user/1000/bus,guid=12` gives `/run/user/1000/bus`.
 */
function findSocket({ DBUS_SESSION_BUS_ADDRESS: address, XDG_RUNTIME_DIR }: NodeJS.ProcessEnv): string {
  if (!address && XDG_RUNTIME_DIR) return join(XDG_RUNTIME_DIR, 'bus');
  const [, kind, name] = /(?:^|;)unix:(?:[^;]*,)?(path|abstract)=([^,;]+)/.exec(address ?? '') ?? [];
  if (!name) throw new Error('There is no session bus');
  // Linux marks an abstract socket with a leading null character. Values in an address are
  // percent-encoded.
  return (kind === 'abstract' ? '\0' : '') + decodeURIComponent(name);
}
