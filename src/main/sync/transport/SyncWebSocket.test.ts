/*
 * Opens a real loopback connection and checks how each way of ending a `SyncWebSocket` looks from
 * the service's TCP stream: `abort` has to surface there as a connection reset, `destroy` as a
 * close without an error.
 */
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo, Socket } from 'node:net';
import { expect, onTestFinished, test } from 'vitest';
import { WebSocketServer } from 'ws';
import { SyncWebSocket } from './SyncWebSocket';

const ignore = () => {};

test.each([
  ['abort', 'ECONNRESET'],
  ['destroy', undefined],
] as const)('%s ends the connection with the error %s at the service', async (method, expected) => {
  const http = createServer().listen(0, '127.0.0.1');
  onTestFinished(() => void http.close());
  await once(http, 'listening');
  const server = new WebSocketServer({ server: http });
  // Without a listener, an `error` event on the peer would be thrown as an uncaught exception.
  server.on('connection', (peer) => peer.on('error', ignore));
  // Subscribed before the client exists, because `once` misses events emitted earlier.
  const connected = once(http, 'connection');
  const { port } = http.address() as AddressInfo;
  const socket = await new Promise<SyncWebSocket>((resolve, reject) => {
    const opened = new SyncWebSocket(`ws://127.0.0.1:${port}`, {
      onOpen: () => resolve(opened),
      onError: reject,
      onMessage: ignore,
      onClose: ignore,
    });
  });
  const [stream] = (await connected) as [Socket];
  let code: string | undefined;
  stream.on('error', (error: NodeJS.ErrnoException) => {
    code = error.code;
  });
  const closed = new Promise((resolve) => stream.once('close', resolve));

  socket[method]();
  await closed;

  expect(code).toBe(expected);
});
