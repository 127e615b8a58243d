import { type IncomingMessage, STATUS_CODES } from 'node:http';
import type { Duplex } from 'node:stream';
import { SOCKET_PATH, type SyncSockets } from '../sync/SyncSockets';
import { isTrustedRequest } from './isTrustedRequest';

/** Passes a WebSocket request on, or refuses it. These requests don't go through the HTTP app's checks. */
export function handleUpgrade(
  sockets: SyncSockets,
  request: IncomingMessage,
  stream: Duplex,
  head: Buffer,
): void {
  // The server has removed its own listener by now, so a connection reset would crash the process.
  stream.on('error', () => {});
  if (!isTrustedRequest(request)) refuse(stream, 403);
  else if (request.url?.split('?')[0] !== SOCKET_PATH) refuse(stream, 404);
  else sockets.handleUpgrade(request, stream, head);
}

function refuse(stream: Duplex, status: number): void {
  stream.end(`HTTP/1.1 ${status} ${STATUS_CODES[status]}\r\nConnection: close\r\n\r\n`, () =>
    stream.destroy(),
  );
}
