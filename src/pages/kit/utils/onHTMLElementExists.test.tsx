import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { onHTMLElementExists } from './onHTMLElementExists';

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  document.body.replaceChildren();
});

test('resolves when the element appears and rejects after the last retry', async () => {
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
