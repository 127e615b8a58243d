import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getContactFormUrl } from '../../../model/utils/getContactFormUrl';
import { debounceRaf } from './debounceRaf';
import { loadStylesheetOnce } from './loadStylesheetOnce';
import { onHTMLElementExists } from './onHTMLElementExists';

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  document.body.replaceChildren();
});

test('many calls before a frame make one, with the arguments of the last', () => {
  const run = vi.fn();
  const debounced = debounceRaf(run);
  debounced('a');
  debounced('b');
  vi.advanceTimersToNextFrame();
  debounced('c');
  debounced.cancel();
  vi.advanceTimersToNextFrame();
  debounced('d');
  vi.advanceTimersToNextFrame();
  expect(run.mock.calls).toEqual([['b'], ['d']]);
});

test('waits for an element, but not for ever', async () => {
  const found = onHTMLElementExists('late');
  const missed = onHTMLElementExists({ selector: '.never' }).catch(() => 'missed');
  await vi.advanceTimersByTimeAsync(250);
  const element = document.createElement('p');
  element.id = 'late';
  document.body.append(element);
  await vi.advanceTimersByTimeAsync(50);
  expect(await found).toBe(element);

  await vi.advanceTimersByTimeAsync(600);
  expect(await missed).toBe('missed');
});

test('a style sheet is added once', () => {
  const append = vi.spyOn(document.head, 'append').mockReturnValue();
  const load = loadStylesheetOnce('https://example.com/a.css');
  load();
  load();
  expect(append.mock.calls).toEqual([
    [expect.objectContaining({ rel: 'stylesheet', href: 'https://example.com/a.css' })],
  ]);
});

test('the contact form is filled, its type right after the platform', () => {
  vi.stubEnv('VELMO_SERVICE_URL', 'https://api.example.com');
  const url = new URL(getContactFormUrl('Ada & Co', 'ada@example.com', 'bug'));
  expect(url.href).toContain(
    '/web/contact_form?platform=web&type=bug&fullname=Ada+%26+Co&email=ada%40example.com&browser=',
  );
  expect(url.searchParams.get('version')).toBe('5.0.115');
  expect(getContactFormUrl('Ada', 'ada@example.com')).toContain('?platform=web&fullname=Ada');
  vi.unstubAllEnvs();
});
