import { type ClientOptions, WebSocket } from 'ws';
import { parseJson } from '../../../base/parseJson';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { type ConnectionTarget, type OnConnectionOpen, ResettableConnection } from './ResettableConnection';

/** The service only accepts messages shorter than this, in UTF-16 code units. */
export const WS_MESSAGE_SIZE_LIMIT = 32 * 1024;
const WS_CLOSE_CODE_NORMAL_CLOSURE = 1000;
/** In milliseconds. */
const HANDSHAKE_TIMEOUT = 30_000;

interface Listeners {
  /** Receives undefined for a frame that is not valid JSON. */
  onMessage: (message: unknown) => void;
  onOpen: () => void;
  onClose: (code: number, reason: string) => void;
  onError: (error: Error) => void;
}

type OpenConnection = (target: ConnectionTarget, onOpen: OnConnectionOpen) => void;

/** A WebSocket that sends and receives JSON messages. */
export class SyncWebSocket {
  private readonly _socket: WebSocket;
  private readonly _connection = new ResettableConnection();

  constructor(url: string, { onMessage, onOpen, onClose, onError }: Listeners) {
    const isSecure = url.startsWith('wss:');
    const open: OpenConnection = (target, onOpen) => this._connection.open(target, isSecure, onOpen);
    this._socket = new WebSocket(url, {
      handshakeTimeout: HANDSHAKE_TIMEOUT,
      // The package's types lack the callback that Node's HTTP client passes.
      createConnection: open as unknown as NonNullable<ClientOptions['createConnection']>,
    });
    this._socket.on('open', onOpen);
    this._socket.on('message', (data) => onMessage(parseJson(String(data))));
    this._socket.on('close', (code, reason) => onClose(code, String(reason)));
    this._socket.on('error', onError);
  }

  isConnected(): boolean {
    return this._socket.readyState === WebSocket.OPEN;
  }

  isConnecting(): boolean {
    return this._socket.readyState === WebSocket.CONNECTING;
  }

  /** If the message exceeds the size limit, it is not sent and `didPassSizeLimit` is true. */
  send(message: object): { didPassSizeLimit: boolean } {
    if (!this.isConnected()) throw new Error('SyncWebSocket#send(): Try to send when not connected');
    const text = JSON.stringify(message);
    const didPassSizeLimit = text.length >= WS_MESSAGE_SIZE_LIMIT;
    if (!didPassSizeLimit) this._socket.send(text, reportSendFailure);
    return { didPassSizeLimit };
  }

  /** Closes the socket. No listener is called afterwards. */
  destroy(): void {
    this._socket.removeAllListeners();
    // Closing a socket that is still connecting emits an error, which would crash the process if unhandled.
    this._socket.on('error', () => {});
    this._socket.close(WS_CLOSE_CODE_NORMAL_CLOSURE, 'closed by client');
  }

  /**
   * Like `destroy`, but discards messages that have not left the computer yet. Use this before repeating a push
   * over another connection: the old push could otherwise arrive after the new one and undo later edits.
   */
  abort(): void {
    this._socket.removeAllListeners();
    this._socket.on('error', () => {});
    this._connection.reset();
    this._socket.terminate();
  }
}

function reportSendFailure(error?: Error | null): void {
  if (!error) return;
  const message = `SyncWebSocket#send(): error:\n${error.message}`;
  console.info(message);
  VelmoErrorReporter.addBreadcrumb({ level: 'error', category: 'ws/send', message });
  VelmoErrorReporter.captureException(error);
}
