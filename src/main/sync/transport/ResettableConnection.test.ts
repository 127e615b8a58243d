/*
 * Opens a connection to a local server that never answers, once over plain TCP and once with TLS,
 * and expects the stream to emit 'timeout'.
 */
import { once } from 'node:events';
import { type AddressInfo, createServer } from 'node:net';
import type { Duplex } from 'node:stream';
import { expect, onTestFinished, test } from 'vitest';
import { ResettableConnection } from './ResettableConnection';

test.each([false, true])(
  'a service that accepts the connection and stays silent causes a timeout (TLS: %s)',
  async (isSecure) => {
    const server = createServer((socket) => socket.on('error', () => {})).listen(0, '127.0.0.1');
    onTestFinished(() => void server.close());
    await once(server, 'listening');
    const { port } = server.address() as AddressInfo;
    const connection = new ResettableConnection();
    onTestFinished(() => connection.reset());

    const stream = await new Promise<Duplex | undefined>((resolve) => {
      connection.open({ host: '127.0.0.1', port, timeout: 50 }, isSecure, (_, opened) => resolve(opened));
    });
    // Without a listener, an 'error' event on the stream would be thrown as an uncaught exception.
    stream?.on('error', () => {});

    // The TLS stream is handed over before its handshake completes, so its timeout covers the
    // handshake too.
    await expect(once(stream as Duplex, 'timeout')).resolves.toEqual([]);
  },
);
