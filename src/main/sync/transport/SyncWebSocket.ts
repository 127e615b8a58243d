import { WebSocket } from 'ws';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';

/** In UTF-16 units: the service takes only shorter messages. */
export const WS_MESSAGE_SIZE_LIMIT = 32 * 1024;
const WS_CLOSE_CODE_NORMAL_CLOSURE = 1000;
/** Milliseconds that the service may take to accept a socket. */
const HANDSHAKE_TIMEOUT = 30_000;

interface Listeners {
  /** Gets undefined for a frame that is no JSON. */
  onMessage: (message: unknown) => void;
  onOpen: () => void;
  onClose: (code: number, reason: string) => void;
  onError: (error: Error) => void;
}

/** Speaks JSON over one socket. */
export class SyncWebSocket {
  private readonly _socket: WebSocket;

  constructor(url: string, { onMessage, onOpen, onClose, onError }: Listeners) {
    this._socket = new WebSocket(url, { handshakeTimeout: HANDSHAKE_TIMEOUT });
    this._socket.on('open', onOpen);
    this._socket.on('message', (data) => onMessage(parseFrame(String(data))));
    this._socket.on('close', (code, reason) => onClose(code, String(reason)));
    this._socket.on('error', onError);
  }

  isConnected(): boolean {
    return this._socket.readyState === WebSocket.OPEN;
  }

  isConnecting(): boolean {
    return this._socket.readyState === WebSocket.CONNECTING;
  }

  /** A message that is too long is not sent. */
  send(message: object): { didPassSizeLimit: boolean } {
    if (!this.isConnected()) throw new Error('SyncWebSocket#send(): Try to send when not connected');
    const text = JSON.stringify(message);
    const didPassSizeLimit = text.length >= WS_MESSAGE_SIZE_LIMIT;
    if (!didPassSizeLimit) this._socket.send(text, reportSendFailure);
    return { didPassSizeLimit };
  }

  /** Nothing of this socket reaches its owner any more. */
  destroy(): void {
    this._socket.removeAllListeners();
    // A socket that is closed while it connects reports an error, which would end the process if nobody heard it.
    this._socket.on('error', () => {});
    this._socket.close(WS_CLOSE_CODE_NORMAL_CLOSURE, 'closed by client');
  }
}

function parseFrame(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

function reportSendFailure(error?: Error | null): void {
  if (!error) return;
  const message = `SyncWebSocket#send(): error:\n${error.message}`;
  console.info(message);
  VelmoErrorReporter.addBreadcrumb({ level: 'error', category: 'ws/send', message });
  VelmoErrorReporter.captureException(error);
}
