/*
 * Plays the field by passing its text to the hook with each `rerender`. The returned functions are
 * looked up anew for each call, because `start` remembers the text of the render it came from.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { usePasteMultiline } from './usePasteMultiline';

afterEach(cleanup);

test('returns the lines after start, until stop is called or the text is empty', () => {
  const { result, rerender } = renderHook(usePasteMultiline, { initialProps: '' });
  const getLines = () => result.current[0];
  const start = () => act(() => result.current[1]());

  rerender('a\nb');
  expect(getLines()).toEqual([]);
  rerender('');

  // The paste event fires before the field's text changes.
  start();
  rerender('a\r\n\r\n b \nc');
  expect(getLines()).toEqual(['a', 'b', 'c']);
  act(() => result.current[2]());
  expect(getLines()).toEqual([]);

  start();
  // An empty text that differs from the one at `start` ends the paste, so the next lines are
  // ignored.
  rerender('');
  rerender('d\ne');
  expect(getLines()).toEqual([]);
});
