import { isIP } from 'node:net';
import { connect, type TLSSocket } from 'node:tls';
import { log } from '../../base/logError';
import { VelmoErrorReporter } from '../../model/VelmoErrorReporter';
import { type McsMessage, Parser } from './Parser';
import type { PushSettings } from './PushSettings';
import { decryptPayload, type PushKeys, type PushPayload } from './pushEncryption';
import { CHROME_VERSION, encodeFrame, MCS_VERSION, McsTag } from './pushProtocol';
import { type ConnectionServer, type DeviceIdentity, findConnectionServer, gcmCheckIn } from './pushRequests';

/** The longest wait between two connection attempts, in seconds. */
const MAX_RETRY_TIMEOUT = 15;
/** In milliseconds. */
const HANDSHAKE_TIMEOUT = 30_000;
/** The idle milliseconds before the system probes the connection. Its own default is usually two hours. */
const KEEP_ALIVE_DELAY = 60_000;

const OUTAGE_CODES: ReadonlySet<string> = new Set(['ECONNREFUSED', 'ECONNRESET', 'EPIPE', 'ETIMEDOUT']);

const AUTH_SERVICE_ANDROID_ID = 2;
const NETWORK_TYPE_WIFI = 1;

export interface DataMessage {
  persistentId?: string;
  /** The seconds for which the server keeps offering the message. */
  ttl?: number;
  rawData?: Uint8Array;
}

interface Options {
  settings: PushSettings;
  identity: DeviceIdentity;
  keys: PushKeys;
  /** The messages that earlier runs received. */
  persistentIds: Iterable<string>;
  onMessage(payload: PushPayload, message: DataMessage): void;
}

/** A server that can't be reached is no fault: the window already shows that Velmo is offline. */
function isOutage(error: Error & { code?: string }): boolean {
  return (
    error.message === 'fetch failed' || error.name === 'TimeoutError' || OUTAGE_CODES.has(error.code ?? '')
  );
}

/** Keeps a connection to the messaging service open, and reports each message that arrives on it once. */
export class Client {
  static create(options: Options): Client {
    const client = new Client(options);
    client._connect().catch((error) => {
      if (!isOutage(error)) VelmoErrorReporter.captureException(error);
      client._retry(error);
    });
    return client;
  }

  /** The server offers these messages again until a login acknowledges them. */
  private readonly _persistentIds: Set<string>;
  private _socket: TLSSocket | undefined;
  private _retryTimer: NodeJS.Timeout | undefined;
  private _retryCount = 0;
  private _lastFailure: string | undefined;
  private _isDestroyed = false;

  constructor(private readonly _options: Options) {
    this._persistentIds = new Set(_options.persistentIds);
  }

  destroy(): void {
    this._isDestroyed = true;
    clearTimeout(this._retryTimer);
    this._socket?.destroy();
  }

  private async _connect(): Promise<void> {
    const { settings, identity } = this._options;
    await gcmCheckIn(settings, identity);
    const server = await findConnectionServer(settings);
    if (!this._isDestroyed) this._open(server);
  }

  private _open({ host, port, ca }: ConnectionServer): void {
    const socket = connect({
      host,
      port,
      ca,
      // Node sends no server name by itself, and a server with several certificates needs it to pick one.
      ...(!isIP(host) && { servername: host }),
      // This is explicit so that no environment variable can turn verification off.
      rejectUnauthorized: true,
      timeout: HANDSHAKE_TIMEOUT,
    });
    this._socket = socket;
    const parser = new Parser();
    let failure: unknown;
    socket.on('timeout', () => socket.destroy(new Error('The handshake timed out')));
    // The login contains the device's secret, so it waits until the certificate has been verified.
    socket.on('secureConnect', () => {
      this._retryCount = 0;
      socket.setTimeout(0).setKeepAlive(true, KEEP_ALIVE_DELAY);
      socket.write(this._createLoginFrame());
    });
    socket.on('data', (data: Buffer) => {
      try {
        for (const message of parser.read(data)) this._handleMessage(message);
      } catch (error) {
        socket.destroy(error as Error);
      }
    });
    socket.on('error', (error) => {
      failure = error;
    });
    socket.on('close', () => this._retry(failure));
  }

  private _retry(failure: unknown): void {
    if (this._isDestroyed) return;
    // An outage repeats the same failure at every attempt, which would flood the terminal.
    if (failure instanceof Error && failure.message !== this._lastFailure) {
      this._lastFailure = failure.message;
      const text = `Push messages are interrupted (${failure.message}). Velmo keeps trying.`;
      log(isOutage(failure) ? 'info' : 'error', text);
    }
    const seconds = Math.min(++this._retryCount, MAX_RETRY_TIMEOUT);
    this._retryTimer = setTimeout(() => this._connect().catch((error) => this._retry(error)), seconds * 1000);
  }

  private _createLoginFrame(): Buffer {
    const { androidId, securityToken } = this._options.identity;
    const login = encodeFrame('LoginRequest', {
      adaptiveHeartbeat: false,
      authService: AUTH_SERVICE_ANDROID_ID,
      authToken: securityToken,
      id: `chrome-${CHROME_VERSION}`,
      domain: this._options.settings.loginDomain,
      deviceId: `android-${BigInt(androidId).toString(16)}`,
      networkType: NETWORK_TYPE_WIFI,
      resource: androidId,
      user: androidId,
      useRmq2: true,
      setting: [{ name: 'new_vc', value: '1' }],
      receivedPersistentId: [...this._persistentIds],
    });
    return Buffer.concat([Buffer.of(MCS_VERSION), login]);
  }

  private _handleMessage({ tag, object }: McsMessage): void {
    if (tag === McsTag.LoginResponse) {
      this._persistentIds.clear();
      this._lastFailure = undefined;
    } else if (tag === McsTag.DataMessageStanza) {
      this._handleDataMessage(object);
    }
  }

  private _handleDataMessage(message: DataMessage): void {
    const { persistentId, rawData = new Uint8Array() } = message;
    if (persistentId) {
      if (this._persistentIds.has(persistentId)) return;
      this._persistentIds.add(persistentId);
    }
    let payload: PushPayload;
    try {
      payload = decryptPayload(rawData, this._options.keys);
    } catch (error) {
      console.warn(`Message dropped as it could not be decrypted: ${error}`);
      return;
    }
    this._options.onMessage(payload, message);
  }
}
