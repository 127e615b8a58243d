/*
 * Checks what happens to a typed but not yet committed title when the page goes away and when the
 * component unmounts.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { TasksToolBarTitle } from './TasksToolBarTitle';

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

test.each<[string, () => void, string[]]>([
  ['the page goes', () => fireEvent(window, new Event('pagehide')), ['Garden']],
  ['the view is left by a key', cleanup, []],
])('a name that is still being typed when %s', async (_, leave, expected) => {
  const { wrapper } = await createStoreWrapper({});
  vi.useFakeTimers();
  const updateTitle = vi.fn();
  render(<TasksToolBarTitle title="House" updateTitle={updateTitle} />, { wrapper });
  fireEvent.change(screen.getByRole('textbox'), { target: { value: 'Garden ' } });
  leave();
  const getWritten = () => updateTitle.mock.calls.map(([title]) => title);
  // The trailing space typed above is trimmed before the write.
  expect(getWritten()).toEqual(expected);
  // Two seconds outlast the one-second rename delay, so a timer left running would add a write
  // here.
  vi.advanceTimersByTime(2000);
  expect(getWritten()).toEqual(expected);
});
