import { expect, test, vi } from 'vitest';
import { loadStylesheetOnce } from './loadStylesheetOnce';

test('adds the stylesheet only on the first call', () => {
  const append = vi.spyOn(document.head, 'append').mockReturnValue();
  const load = loadStylesheetOnce('https://example.com/a.css');
  load();
  load();
  expect(append.mock.calls).toEqual([
    [expect.objectContaining({ rel: 'stylesheet', href: 'https://example.com/a.css' })],
  ]);
});
