import { spawnSync } from 'node:child_process';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type RunningService, startService } from '../startService';
import { TestDevice } from '../testing/TestDevice';

let service: RunningService;
let folder: string;

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'velmo-service-'));
  service = await startService({ hasTestControls: true });
});
afterAll(async () => {
  await service.close();
  await rm(folder, { recursive: true });
});

test.each([
  ['https://localhost', '/ping', 'https://localhost'],
  ['velmo://localhost', '/me/nowhere', 'velmo://localhost'],
  ['https://example.com', '/ping', null],
  ['https://localhost', '/__test/mail?to=x', null],
])('a request from %s to %s gets the allowed origin %s', async (origin, path, allowed) => {
  const response = await fetch(service.origin + path, { headers: { Origin: origin } });
  expect(response.headers.get('Access-Control-Allow-Origin')).toBe(allowed);
  expect(response.headers.get('Content-Type')).toContain('application/json');
});

test('responds to a CORS preflight request from the client', async () => {
  const response = await fetch(`${service.origin}/me`, {
    method: 'OPTIONS',
    headers: {
      Origin: 'https://localhost',
      'Access-Control-Request-Method': 'PUT',
      'Access-Control-Request-Headers': 'content-type,x-velmo-auth',
      'Access-Control-Request-Private-Network': 'true',
    },
  });
  expect(response.status).toBe(204);
  expect(Object.fromEntries(response.headers)).toMatchObject({
    'access-control-allow-origin': 'https://localhost',
    'access-control-allow-methods': 'GET,POST,PUT,PATCH,DELETE',
    'access-control-allow-headers': 'content-type,x-velmo-auth',
    'access-control-allow-private-network': 'true',
    'access-control-max-age': '600',
  });
});

test('does not run a request whose client disconnected while the service was busy', async () => {
  const device = await TestDevice.signIn(service.origin);
  const body = JSON.stringify({ syncId: 2, models: { label: { items: [{ id: 'late', name: 'Late' }] } } });
  const request =
    `POST /sync?updatedSince=0 HTTP/1.1\r\nHost: localhost\r\nX-Velmo-Auth: ${device.token}\r\n` +
    `Content-Length: ${body.length}\r\n\r\n${body}`;

  // `spawnSync` blocks this process, and with it the service, until the client has disconnected.
  spawnSync(process.execPath, [
    '-e',
    `const socket = require('net').connect(${new URL(service.origin).port}, '127.0.0.1');
     socket.write(${JSON.stringify(request)}, () => socket.destroy());`,
  ]);
  await expect
    .poll(() => device.request('GET', '/__test/requests?path=/sync'))
    .toMatchObject({
      body: [{}, { body: { syncId: 2 } }],
    });

  await device.pull();
  expect(device.get('label', 'late')).toBeUndefined();
});

test('keeps the records and the port across a restart', async () => {
  const first = await startService({ dataFolder: folder, hasTestControls: true });
  const device = await TestDevice.signIn(first.origin);
  await device.push({ label: [{ id: 'home', name: 'Home' }] });
  await first.close();

  const second = await startService({ dataFolder: folder, hasTestControls: true });
  expect(second.origin).toBe(first.origin);
  // The first request may reuse a keep-alive connection to the closed service and fail.
  await expect
    .poll(() =>
      fetch(`${second.origin}/ping`).then(
        ({ ok }) => ok,
        () => false,
      ),
    )
    .toBe(true);
  expect((await TestDevice.signIn(second.origin)).get('label', 'home')).toMatchObject({ name: 'Home' });
  await second.close();
});

test('the start-up error names a data folder that is not writable', async () => {
  const file = join(folder, 'file');
  await writeFile(file, '');
  await expect(startService({ dataFolder: file })).rejects.toThrow(
    `The data folder ${file} can't be written`,
  );
});
