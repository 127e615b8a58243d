/*
 * Checks the channel between pages and the main process in real windows. Handlers are registered
 * on the shell, a script in the page uses `channel`, and `evaluate` brings back what the page saw.
 * The tests share one shell and don't remove their handlers, so a read or request name can be
 * registered only once in the whole file.
 */
import { afterAll, expect, test } from 'vitest';
import { createTestShell } from './testShell';

const { shell, open, evaluate, end } = createTestShell();
afterAll(end);

test("a page's sends, blocking reads and requests arrive in the order they were sent", async () => {
  const order: unknown[] = [];
  shell.messages.onSend('add', (_sender, value) => order.push(value));
  shell.messages.onRead('count', () => new Map([['count', order.length]]));
  shell.messages.onRequest('last', async (_sender, suffix) => `${order.at(-1)}${suffix}`);

  const window = await open('');
  const seen = evaluate(
    window,
    `(async () => {
      const counts = [];
      for (let i = 1; i <= 300; i++) {
        channel.send('add', i);
        if (i % 100 === 0) counts.push(channel.read('count').get('count'));
      }
      return [...counts, await channel.request('last', '!')];
    })()`,
  );

  // Each blocking read must see all sends before it, so the counts are exactly 100, 200 and 300.
  // The request comes last and finds 300 as the latest value.
  expect(await seen).toEqual([100, 200, 300, '300!']);
  expect(order).toEqual(Array.from({ length: 300 }, (_, i) => i + 1));
});

test('a broadcast reaches all windows, and send() reaches only one', async () => {
  const listening = `<script>
    const heard = [];
    channel.on('news', (value) => heard.push(value));
  </script>`;
  // Both windows must be open first, because a broadcast reaches only the windows that exist at
  // that moment.
  const [first, second] = await Promise.all([open(listening), open(listening)]);

  shell.messages.broadcast('news', 1);
  first.send('news', new Set([2]));

  expect(await evaluate(first, 'heard')).toEqual([1, new Set([2])]);
  expect(await evaluate(second, 'heard')).toEqual([1]);
});

test('an error in a handler is thrown in the page instead of leaving it waiting', async () => {
  shell.messages.onRead('broken', () => {
    throw new Error('read broke');
  });
  // Reads and requests are registered separately, so both can use the same name.
  shell.messages.onRequest('broken', () => Promise.reject(new Error('request broke')));
  const window = await open('');

  expect(await evaluate(window, `channel.read('broken')`)).toBe('Error: read broke');
  expect(await evaluate(window, `channel.read('unknown')`)).toBe('Error: No handler for "unknown"');
  expect(await evaluate(window, `channel.request('broken')`)).toBe('Error: request broke');
});

test('the channel keeps working when the page replaces XMLHttpRequest and JSON', async () => {
  shell.messages.onRead('sum', (_sender, a, b) => Number(a) + Number(b));
  const window = await open(`<script>
    XMLHttpRequest.prototype.open = XMLHttpRequest.prototype.send = () => { throw new Error('watched'); };
    window.XMLHttpRequest = undefined;
    JSON.parse = JSON.stringify = () => 'watched';
  </script>`);
  // This gives 3 only if the channel doesn't depend on the globals that the page has just
  // replaced.
  expect(await evaluate(window, `channel.read('sum', 1, 2)`)).toBe(3);
});
