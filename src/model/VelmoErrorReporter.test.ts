/*
 * Tests the reporter from its public methods to the request it sends. `fetch` is replaced by a
 * function that stores each URL and parsed body in `sent`, so the assertions see exactly what
 * would leave the process.
 */
import { beforeEach, expect, test, vi } from 'vitest';

const sent: { url: string; report: Record<string, unknown> }[] = [];

async function start() {
  // The client is created when its module loads, so a fresh import gives each test one without the
  // user, tags or breadcrumbs of the last. The DSN is stubbed before the import so that it is in
  // place when the modules are evaluated.
  vi.resetModules();
  vi.stubEnv('VELMO_ERROR_REPORTING_DSN', 'https://0123456789abcdef@errors.example.com/42');
  const { VelmoErrorReporter } = await import('./VelmoErrorReporter');
  VelmoErrorReporter.init({ app_platform: 'DESKTOP_APP', app_os: 'MAC_OS', app_window: 'main' });
  return VelmoErrorReporter;
}

beforeEach(() => {
  sent.length = 0;
  // The body of this async function runs as soon as it is called, so a report is in `sent` without
  // waiting for the response.
  vi.stubGlobal('fetch', async (url: string, { body }: { body: string }) => {
    sent.push({ url, report: JSON.parse(body) });
    return new Response();
  });
  // Vitest runs a function returned from `beforeEach` as cleanup after the test.
  return () => {
    vi.unstubAllGlobals();
    vi.unstubAllEnvs();
    // Listeners on `process` survive `vi.resetModules()`, so they have to be removed separately.
    process.removeAllListeners('uncaughtExceptionMonitor');
  };
});

test('a report includes the user, tags and breadcrumbs but no other personal data', async () => {
  const reporter = await start();
  // `name` here and `id` in the breadcrumb are extra fields that the reporter must drop. The check
  // for "Ada" and "secret" below relies on them.
  const user = { id: 'a', email: 'ada@example.com', name: 'Ada' };
  reporter.setUserLogin(user);
  const breadcrumb = { category: 'sync', message: 'SYNC2 push', id: 'secret' };
  reporter.addBreadcrumb(breadcrumb);
  reporter.withScope((scope) => {
    scope.setTag('area', 'boards');
    reporter.captureException(new Error('broken'));
  });
  const id = reporter.captureMessage('odd', 'warning');

  expect(sent.map(({ url }) => url)).toEqual(Array(2).fill('https://errors.example.com/42'));
  expect(sent[0]?.report).toMatchObject({
    message: 'broken',
    release: 'velmo-app@5.0.115',
    user: { id: 'a', email: 'ada@example.com' },
    tags: { app_store: 'stripe', app_os: 'MAC_OS', app_window: 'main', area: 'boards' },
  });
  expect(sent[0]?.report.breadcrumbs).toEqual([{ category: 'sync', message: 'SYNC2 push' }]);
  expect(JSON.stringify(sent)).not.toMatch(/Ada|secret/);
  expect(sent[1]?.report).toMatchObject({ event_id: id, level: 'warning' });
  // The tag was set inside `withScope`, so it must be gone from the message that is reported
  // afterwards.
  expect(sent[1]?.report.tags).not.toHaveProperty('area');
  expect(reporter.lastEventId()).toBe(id);
});

test('does not report errors from third-party scripts and extensions', async () => {
  const reporter = await start();
  // The message is harmless and only the stack contains the denied address, so the report has to
  // be dropped because of the stack.
  const denied = Object.assign(new Error('lost'), {
    stack: 'Error: lost\n    at put (https://kinesis.us-east-1.amazonaws.com/client.js:1:2)',
  });
  const extension = Object.assign(new Error('x'), { stack: 'Error: x\n at safari-web-extension://1/a.js' });
  for (const error of [new Error('ChunkLoadError: 7 failed'), 'extension:abc', denied, extension]) {
    reporter.captureException(error);
  }
  expect(sent).toEqual([]);
});
