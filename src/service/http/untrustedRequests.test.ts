import { once } from 'node:events';
import { connect } from 'node:net';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type RunningService, startService } from '../startService';

const UPGRADE = {
  Connection: 'Upgrade',
  Upgrade: 'websocket',
  'Sec-WebSocket-Version': '13',
  'Sec-WebSocket-Key': 'dGhlIHNhbXBsZSBub25jZQ==',
};

let service: RunningService;

beforeAll(async () => {
  service = await startService();
});
afterAll(() => service.close());

/** Uses a plain socket, because `fetch` can't send a malformed URL or another Host header. */
async function send(path: string, headers: Record<string, string>) {
  const { host, port } = new URL(service.origin);
  const socket = connect(Number(port), '127.0.0.1');
  await once(socket, 'connect');
  const lines = Object.entries({ Host: host, ...headers }).map(([name, value]) => `${name}: ${value}\r\n`);
  socket.write(`GET ${path} HTTP/1.1\r\n${lines.join('')}\r\n`);
  return socket;
}

async function statusOf(path: string, headers: Record<string, string>): Promise<number> {
  const socket = await send(path, headers);
  try {
    const [response] = await once(socket, 'data', { signal: AbortSignal.timeout(10_000) });
    return Number(String(response).split(' ')[1]);
  } finally {
    socket.destroy();
  }
}

test.each<[Record<string, string>, boolean]>([
  [{}, true],
  [{ Host: 'localhost:1234', Origin: 'https://localhost' }, true],
  [{ Host: 'rebound.example' }, false],
  [{ Host: '127.0.0.1.example:80' }, false],
  [{ Origin: 'https://example.com' }, false],
  [{ Origin: 'http://127.0.0.1:1' }, false],
  [{ Origin: 'null' }, false],
])('a request and a socket with the headers %o are accepted: %s', async (headers, isAccepted) => {
  expect(await statusOf('/ping', headers)).toBe(isAccepted ? 200 : 403);
  expect(await statusOf('/sync/socket', { ...UPGRADE, ...headers })).toBe(isAccepted ? 101 : 403);
});

test.each(['//', 'http://[', '/elsewhere'])('a socket request for %s is refused', async (path) => {
  expect(await statusOf(path, UPGRADE)).toBe(404);
});

// Vitest fails the run if a socket's error is unhandled, which would crash the service's own process.
test('survives connections that are reset while their upgrade is refused', async () => {
  for (let i = 0; i < 20; i++) (await send('/elsewhere', UPGRADE)).resetAndDestroy();
  expect(await statusOf('/ping', {})).toBe(200);
});

const BROKEN_FORM = {
  method: 'POST',
  headers: { 'Content-Type': 'multipart/form-data; boundary=x' },
  body: '--x\r\nbroken',
};

test.each<[string, RequestInit]>([
  ['/ab/experiments?client_id=&required_experiments=%5B', {}],
  ['/ab/experiments?client_id=&required_experiments=5', {}],
  ['/files/', BROKEN_FORM],
  ['/outside/google-oidc/token', BROKEN_FORM],
])('malformed input for %s is a bad request', async (path, options) => {
  expect((await fetch(service.origin + path, options)).status).toBe(400);
});
