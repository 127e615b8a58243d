/*
 * Tests when an edit of the title is committed and in which order the callbacks run. `typeTitle`
 * leaves an edit open with uncommitted text, and each test then interrupts it by a pause, a blur,
 * new props or an unmount. The recorded calls are joined into one string, so a missing, doubled or
 * misplaced call fails the comparison.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { TasksToolBarTitle, type TasksToolBarTitleProps } from './TasksToolBarTitle';

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

type Rerender = (props: Partial<TasksToolBarTitleProps>) => void;

const getField = () => screen.getByRole('textbox');

/** Types "Garden " into the title of the list "house". `calls` collects the callbacks in order. */
async function typeTitle() {
  const { wrapper } = await createStoreWrapper({});
  // Comes after the awaited store setup, which thus still runs on real timers.
  vi.useFakeTimers();
  const calls: string[] = [];
  const props: TasksToolBarTitleProps = {
    title: 'House',
    titleKey: 'house',
    updateTitle: (title, titleKey) => calls.push(`${titleKey}=${title}`),
    onEditStart: () => calls.push('start'),
    onEditEnd: () => calls.push('end'),
  };
  const view = render(<TasksToolBarTitle {...props} />, { wrapper });
  fireEvent.focus(getField());
  fireEvent.change(getField(), { target: { value: 'Garden ' } });
  // Keeps the initial props, including the recording callbacks, and overrides just the given ones.
  const rerender: Rerender = (changes) => view.rerender(<TasksToolBarTitle {...props} {...changes} />);
  return { calls, rerender };
}

test.each<[string, string, (rerender: Rerender) => void]>([
  ['the user pauses', 'start house=Garden', () => vi.advanceTimersByTime(1000)],
  ['the field loses the focus', 'start end house=Garden', () => fireEvent.blur(getField())],
  ['the page is closed', 'start house=Garden', () => fireEvent(window, new Event('pagehide'))],
  ['the title unmounts', 'start house=Garden', () => cleanup()],
  ['the title key changes', 'start house=Garden', (rerender) => rerender({ titleKey: 'work' })],
  ['the title becomes read-only', 'start house=Garden', (rerender) => rerender({ isReadonly: true })],
])('when %s during an edit, the callbacks are: %s', async (_, expected, interrupt) => {
  const { calls, rerender } = await typeTitle();
  interrupt(rerender);
  expect(calls.join(' ')).toBe(expected);
  // A write that was still scheduled after the interruption would add a second commit here.
  vi.advanceTimersByTime(2000);
  expect(calls.join(' ')).toBe(expected);
});

// At 0 ms the text is uncommitted and outlasts a new stored title. After 1000 ms it is committed:
// "Garden" equals the trimmed text, so the trailing space stays, while "Shed" replaces it and the
// blur has nothing to commit.
test.each([
  [0, 'Shed', 'Garden ', 'start end house=Garden'],
  [1000, 'Garden', 'Garden ', 'start house=Garden end house=Garden'],
  [1000, 'Shed', 'Shed', 'start house=Garden end'],
])(
  '%i ms after typing, a stored title "%s" leaves "%s" in the field',
  async (pause, title, shown, expected) => {
    const { calls, rerender } = await typeTitle();
    act(() => void vi.advanceTimersByTime(pause));
    rerender({ title });
    expect(getField()).toHaveProperty('value', shown);
    fireEvent.blur(getField());
    expect(calls.join(' ')).toBe(expected);
  },
);

test('typed text does not carry over to another title key', async () => {
  const { rerender } = await typeTitle();
  rerender({ titleKey: 'work', title: 'Work' });
  expect(getField()).toHaveProperty('value', 'Work');
});
