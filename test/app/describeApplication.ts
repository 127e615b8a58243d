import type { Page } from 'playwright';
import type { RunningApplication } from './launchApplication';

/** In milliseconds. A page that hangs doesn't respond at all. */
const PAGE_TIMEOUT = 5000;
const MAX_TEXT_LENGTH = 600;
const MAX_LINES = 12;
const LOG_LINES = 25;

const lastLines = (lines: readonly string[], count: number) => lines.slice(-count).join('\n');

/** Returns the result, or the reason why there is none. */
async function attempt(read: () => Promise<string>): Promise<string> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeout = new Promise<string>((resolve) => {
    timer = setTimeout(() => resolve(`(no response within ${PAGE_TIMEOUT} ms)`), PAGE_TIMEOUT);
  });
  const result = read().catch((error: Error) => `(${error.message.split('\n')[0]})`);
  try {
    return await Promise.race([result, timeout]);
  } finally {
    clearTimeout(timer);
  }
}

async function readErrors(page: Page): Promise<string> {
  const [errors, messages] = await Promise.all([page.pageErrors(), page.consoleMessages()]);
  const logged = messages.filter((message) => message.type() === 'error').map((message) => message.text());
  return lastLines([...errors.map(({ message, stack }) => stack || message), ...logged], MAX_LINES);
}

/** A page can wait for a file or a response of the main process for ever. */
async function readOpenRequests(page: Page): Promise<string> {
  const requests = await page.requests();
  const open = requests.filter((request) => !request.failure() && !request.existingResponse());
  return lastLines(
    open.map((request) => request.url()),
    MAX_LINES,
  );
}

/** Uses a session of its own, which also works if Playwright has lost track of the page's document. */
async function readText(page: Page): Promise<string> {
  const session = await page.context().newCDPSession(page);
  const expression = 'document.readyState + ": " + document.body?.innerText';
  const { result } = await session.send('Runtime.evaluate', { expression });
  return String(result.value).replace(/\s+/g, ' ').slice(0, MAX_TEXT_LENGTH);
}

async function describePage(page: Page): Promise<string> {
  const [text, errors, requests] = await Promise.all([
    attempt(() => readText(page)),
    attempt(() => readErrors(page)),
    attempt(() => readOpenRequests(page)),
  ]);
  const parts = [`Page ${page.url()}\n${text}`];
  if (errors) parts.push(`Its errors:\n${errors}`);
  if (requests) parts.push(`Its unfinished requests:\n${requests}`);
  return parts.join('\n');
}

/**
 * Describes what each page shows and what went wrong in it, followed by the end of the log. It is short enough to be
 * printed with a failed test, because nothing else is kept of a run on another computer.
 */
export async function describeApplication({
  browser,
  process,
  readLog,
}: Pick<RunningApplication, 'browser' | 'process' | 'readLog'>): Promise<string> {
  const pages = await Promise.all(
    browser.contexts().flatMap((context) => context.pages().map((page) => describePage(page))),
  );
  const log = lastLines(readLog().trimEnd().split('\n'), LOG_LINES);
  return [`--- Application ${process.pid} ---`, ...pages, `The end of its log:\n${log}`].join('\n');
}
