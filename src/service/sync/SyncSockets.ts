/*
 * Keeps the sockets of connected clients and, for each, the caller and the time up to which that
 * client has received changes. Incoming text is parsed against a schema, its token is resolved to
 * a caller, and a push is answered through the exchange. Announced changes are pulled from the
 * connection's stored time onwards. Both paths end in the same send step, which moves that time
 * forward, so the next pull continues where the last response ended. Announcements skip a
 * connection until a message with a valid token has set its caller.
 */
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import { z } from 'zod';
import { logError } from '../../base/logError';
import type { Sessions } from '../accounts/Sessions';
import type { ServiceSettings } from '../ServiceSettings';
import type { Announcement, Caller } from '../storage/RecordStore';
import type { ServiceDatabase } from '../storage/ServiceDatabase';
import { applySyncFault, type SyncFaults } from '../testing/SyncFaults';
import { encodeSyncResponse, type SyncExchange, SyncRequest, type SyncResponse } from './SyncExchange';

export const SOCKET_PATH = '/sync/socket';

const Message = z.discriminatedUnion('type', [
  z.object({ type: z.literal('authenticate'), authToken: z.string(), lastUpdateDate: z.number() }),
  z.object({
    type: z.literal('syncUpdateOrCreate'),
    authToken: z.string(),
    lastUpdateDate: z.number(),
    syncRequestDto: SyncRequest,
  }),
  z.object({ type: z.literal('setLastUpdateDate'), authToken: z.string(), lastUpdateDate: z.number() }),
  z.object({ type: z.literal('recoverySyncReq') }),
  z.object({ type: z.literal('ping') }),
]);
type Message = z.output<typeof Message>;

interface Connection {
  readonly socket: WebSocket;
  /**
   * Null until a token is accepted, and null again once authentication is rejected.
   */
  caller: Caller | null;
  /** The client has received all changes up to this time. */
  lastUpdateDate: number;
}

interface SocketServices {
  readonly database: ServiceDatabase;
  readonly sessions: Sessions;
  readonly exchange: SyncExchange;
  readonly settings: ServiceSettings;
  readonly syncFaults: SyncFaults;
}

/** Manages the clients' sync sockets: responds to their pushes and sends them changes made elsewhere. */
export class SyncSockets {
  /**
   * With `noServer`, the HTTP server has to pass its upgrade requests to `handleUpgrade`. A
   * message over 1 MiB (2 ** 20 bytes) makes ws raise an error on that socket and close it.
   */
  private readonly _server = new WebSocketServer({ noServer: true, maxPayload: 2 ** 20 });
  private readonly _connections = new Set<Connection>();

  constructor(private readonly _services: SocketServices) {}

  handleUpgrade(request: IncomingMessage, stream: Duplex, head: Buffer): void {
    this._server.handleUpgrade(request, stream, head, (socket) => {
      const connection: Connection = { socket, caller: null, lastUpdateDate: 0 };
      this._connections.add(connection);
      socket.on('close', () => this._connections.delete(connection));
      // An invalid frame closes the socket with an error, which would crash the process if unhandled.
      socket.on('error', () => {});
      socket.on('message', (data) => this._receive(connection, String(data)));
    });
  }

  /** Sends the changes to every connected device of the affected users. */
  announce({ scopes, users, pushingSession }: Announcement): void {
    // A set, so that a user who is listed directly and also has access to two of the scopes still
    // gets one update per socket.
    const affected = new Set(users);
    for (const scope of scopes) {
      const rows = this._services.database.all<{ user: string }>(
        'SELECT user FROM access WHERE scope = ?',
        scope,
      );
      for (const { user } of rows) affected.add(user);
    }
    for (const connection of this._connections) {
      const { caller } = connection;
      // A push over a socket already gets its result as the response, so the pushing session is
      // left out.
      if (caller && affected.has(caller.user) && caller.session !== pushingSession)
        this._sendChanges(connection);
    }
  }

  /** Sends `authFailed` to the sockets of a revoked session and closes them. */
  endSession(session: number): void {
    for (const connection of this._connections) {
      if (connection.caller?.session === session) this._rejectAuth(connection);
    }
  }

  /** Lets tests inject messages into a user's sockets or close them. */
  socketsOf(user: string): WebSocket[] {
    return [...this._connections].filter(({ caller }) => caller?.user === user).map(({ socket }) => socket);
  }

  closeAll(): void {
    for (const { socket } of this._connections) socket.terminate();
  }

  destroy(): void {
    this.closeAll();
    // Closing the ws server doesn't disconnect its clients, so they are terminated first.
    this._server.close();
  }

  private _receive(connection: Connection, text: string): void {
    try {
      // Malformed JSON, an unknown message type and a failure while handling all end in the catch
      // block: the client gets an error, and the socket stays open.
      this._handle(connection, Message.parse(JSON.parse(text)));
    } catch (error) {
      logError(error, 'SyncSockets#_receive()');
      send(connection, { type: 'error', error_type: 'internal' });
    }
  }

  private _handle(connection: Connection, message: Message): void {
    // Answered before the caller check, so a ping works without authentication.
    if (message.type === 'ping') {
      send(connection, { type: 'pong' });
      return;
    }
    // Check the token of every message, because the client keeps its socket when its token changes.
    if ('authToken' in message) connection.caller = this._services.sessions.find(message.authToken);
    const { caller } = connection;
    // `recoverySyncReq` carries no token and relies on the caller set by an earlier message. Sent
    // first, it is rejected and the socket closes.
    if (!caller) {
      this._rejectAuth(connection);
      return;
    }
    // A negative time becomes 0. The client may also move the time back, for example from 500 to
    // 200, and the next pull then gets 200.
    if ('lastUpdateDate' in message) connection.lastUpdateDate = Math.max(message.lastUpdateDate, 0);
    if (message.type === 'authenticate') {
      send(connection, { type: 'authSuccess' });
      this._sendChanges(connection);
    } else if (message.type === 'syncUpdateOrCreate') {
      const response = this._services.exchange.push(
        caller,
        message.syncRequestDto,
        connection.lastUpdateDate,
      );
      this._sendResponse(connection, 'syncFetch', response);
    } else if (message.type === 'recoverySyncReq') {
      // Pulls from time 0 whatever the connection's stored time is.
      this._sendResponse(connection, 'recoverySync', this._services.exchange.pull(caller.user, 0));
    }
  }

  private _sendChanges(connection: Connection): void {
    if (!connection.caller) return;
    const update = this._services.exchange.pull(connection.caller.user, connection.lastUpdateDate);
    if (!update.items.isEmpty) this._sendResponse(connection, 'syncFetch', update);
  }

  private _sendResponse(
    connection: Connection,
    type: 'syncFetch' | 'recoverySync',
    response: SyncResponse,
  ): void {
    const fault = this._services.syncFaults.take();
    // The stored time stays unchanged here and when the answer is too large, so a later pull
    // starts from the same point.
    if (fault?.silent) return;
    const json = applySyncFault(encodeSyncResponse(response), fault);
    if (json.length > this._services.settings.socketAnswerLimit) {
      send(connection, { type: 'error', error_type: 'message_too_large' });
      return;
    }
    const previous = fault?.prevLastUpdateDate ?? connection.lastUpdateDate;
    // `json` is already encoded, so it is spliced in; stringifying it again would turn it into a
    // quoted string. With a stored time of 500 and a response time of 800, this message says 500
    // and the next one 800.
    connection.socket.send(`{"type":"${type}","prevLastUpdateDate":${previous},"syncResponseDto":${json}}`);
    connection.lastUpdateDate = response.lastUpdateDate;
  }

  private _rejectAuth(connection: Connection): void {
    // The connection stays in the set until its `close` event, and without a caller it gets no
    // announcements meanwhile.
    connection.caller = null;
    send(connection, { type: 'authFailed' });
    connection.socket.close();
  }
}

function send({ socket }: Connection, message: object): void {
  socket.send(JSON.stringify(message));
}
