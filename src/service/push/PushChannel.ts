import { once } from 'node:events';
import type { AddressInfo, Socket } from 'node:net';
import { createServer, type Server, type TLSSocket } from 'node:tls';
import { generate } from 'selfsigned';
import type { PushStore } from './PushStore';
import { decodeLogin, encodeFrame, type Login } from './wireMessages';

const HOST = '127.0.0.1';
const MCS_VERSION = 41;
/** In bytes. A connection that sends more without logging in is closed. */
const MAX_LOGIN_SIZE = 2 ** 22;
const SUBJECT_ALT_NAME_IP = 7;

interface Certificate {
  readonly key: string;
  readonly cert: string;
}

interface Connection {
  readonly androidId: string;
  /** The IDs of the waiting messages that this connection has carried. */
  readonly sentIds: Set<string>;
}

async function createCertificate(): Promise<Certificate> {
  const { private: key, cert } = await generate([{ name: 'commonName', value: HOST }], {
    keyType: 'ec',
    algorithm: 'sha256',
    extensions: [{ name: 'subjectAltName', altNames: [{ type: SUBJECT_ALT_NAME_IP, ip: HOST }] }],
  });
  return { key, cert };
}

/** The TLS server on which devices receive their messages. Its key never leaves memory. */
export class PushChannel {
  static async create(store: PushStore): Promise<PushChannel> {
    const certificate = await createCertificate();
    const server = createServer(certificate);
    await once(server.listen(0, HOST), 'listening');
    const channel = new PushChannel(store, server, certificate, (server.address() as AddressInfo).port);
    server.on('connection', (socket: Socket) => channel._handleConnection(socket));
    server.on('secureConnection', (socket) => channel._awaitLogin(socket));
    return channel;
  }

  /** Includes the sockets that have not completed their handshake or login. */
  private readonly _sockets = new Set<Socket>();
  private readonly _connections = new Map<TLSSocket, Connection>();
  private _nextVersion = MCS_VERSION;
  private _isCertificateReplaced = false;

  constructor(
    private readonly _store: PushStore,
    private readonly _server: Server,
    private readonly _certificate: Certificate,
    private readonly _port: number,
  ) {}

  get address(): { host: string; port: number; ca: string } {
    return { host: HOST, port: this._port, ca: this._certificate.cert };
  }

  /** Sends the device's waiting messages on each of its connections that has not carried them yet. */
  deliver(androidId: string): void {
    const messages = this._store.listMessages(androidId);
    for (const [socket, { sentIds, ...device }] of this._connections) {
      if (device.androidId !== androidId) continue;
      for (const { id, persistentId, ttl, rawData } of messages) {
        if (sentIds.has(id)) continue;
        sentIds.add(id);
        const stanza = { from: 'velmo', category: 'org.chromium.linux', persistentId, ttl };
        socket.write(
          encodeFrame('DataMessageStanza', { ...stanza, rawData: Buffer.from(rawData, 'base64') }),
        );
      }
    }
  }

  /** For tests: writes the bytes to every device that is logged in. */
  sendRaw(bytes: Buffer): void {
    for (const socket of this._connections.keys()) socket.write(bytes);
  }

  /** For tests: makes the next connection start with this version byte. */
  setNextVersion(version: number): void {
    this._nextVersion = version;
  }

  /** For tests: makes the next connection present a certificate other than the one in `address`. */
  async distrustNextConnection(): Promise<void> {
    this._server.setSecureContext(await createCertificate());
    this._isCertificateReplaced = true;
  }

  closeAll(): void {
    for (const socket of this._sockets) socket.destroy();
    this._connections.clear();
  }

  destroy(): void {
    this._server.close();
    this.closeAll();
  }

  private _handleConnection(socket: Socket): void {
    this._sockets.add(socket);
    socket.on('close', () => this._sockets.delete(socket));
    // The server's own listener has run already and given this socket the replaced certificate.
    if (this._isCertificateReplaced) this._server.setSecureContext(this._certificate);
    this._isCertificateReplaced = false;
  }

  private _awaitLogin(socket: TLSSocket): void {
    let received = Buffer.alloc(0);
    socket.on('error', () => socket.destroy());
    socket.on('close', () => this._connections.delete(socket));
    socket.on('data', (data: Buffer) => {
      if (this._connections.has(socket)) return;
      received = Buffer.concat([received, data]);
      try {
        const login = decodeLogin(received);
        if (login) this._logIn(socket, login);
        else if (received.length > MAX_LOGIN_SIZE) socket.destroy();
      } catch {
        socket.destroy();
      }
    });
  }

  private _logIn(socket: TLSSocket, { user, authToken, receivedPersistentId }: Login): void {
    if (!this._store.findDevice(user, authToken)) {
      socket.destroy();
      return;
    }
    this._store.pruneMessages(user, receivedPersistentId);
    this._connections.set(socket, { androidId: user, sentIds: new Set() });
    socket.write(Buffer.concat([Buffer.of(this._nextVersion), encodeFrame('LoginResponse', { id: user })]));
    this._nextVersion = MCS_VERSION;
    this.deliver(user);
  }
}
