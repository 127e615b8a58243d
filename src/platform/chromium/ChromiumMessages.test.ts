import { afterAll, expect, test } from 'vitest';
import { createTestShell } from './testShell';

const { shell, open, end } = createTestShell();
afterAll(end);

/** What pages report with `channel.send(name, value)`. */
function nextReport(name: string): Promise<unknown> {
  return new Promise((resolve) => {
    const release = shell.messages.onSend(name, (_sender, value) => {
      release();
      resolve(value);
    });
  });
}

test('sends, blocking reads and requests of one page arrive in the order it sent them', async () => {
  const order: unknown[] = [];
  shell.messages.onSend('add', (_sender, value) => order.push(value));
  shell.messages.onRead('count', () => new Map([['count', order.length]]));
  shell.messages.onRequest('last', async (_sender, suffix) => `${order.at(-1)}${suffix}`);

  const report = nextReport('order');
  await open(`<script>
    const counts = [];
    for (let i = 1; i <= 300; i++) {
      channel.send('add', i);
      if (i % 100 === 0) counts.push(channel.read('count').get('count'));
    }
    channel.request('last', '!').then((last) => channel.send('order', { counts, last }));
  </script>`);

  expect(await report).toEqual({ counts: [100, 200, 300], last: '300!' });
  expect(order).toEqual(Array.from({ length: 300 }, (_, i) => i + 1));
});

test('a broadcast reaches every window, a message to one window only that one', async () => {
  const listen = (name: string) => `<script>
    const heard = [];
    channel.on('news', (value) => heard.push(value));
    channel.on('end', () => channel.send('heard-${name}', heard));
    channel.send('ready-${name}');
  </script>`;
  const ready = [nextReport('ready-a'), nextReport('ready-b')];
  const first = await open(listen('a'));
  await open(listen('b'));
  await Promise.all(ready);

  const heard = [nextReport('heard-a'), nextReport('heard-b')];
  shell.messages.broadcast('news', 1);
  first.send('news', new Set([2]));
  shell.messages.broadcast('end');

  expect(await Promise.all(heard)).toEqual([[1, new Set([2])], [1]]);
});

test('what fails in a handler fails in the page, and never leaves it waiting', async () => {
  shell.messages.onRead('broken', () => {
    throw new Error('read broke');
  });
  shell.messages.onRequest('broken', () => Promise.reject(new Error('request broke')));

  const report = nextReport('errors');
  await open(`<script>
    const errors = [];
    for (const name of ['broken', 'unknown']) {
      try { channel.read(name); } catch (error) { errors.push(error.message); }
    }
    channel.request('broken').catch((error) => channel.send('errors', [...errors, error.message]));
  </script>`);

  expect(await report).toEqual(['read broke', 'No handler for "unknown"', 'request broke']);
});
