/*
 * Drives `useDeferUpdate` through an input on a fake clock. `type` plays the user and `receive`
 * the store, by rendering the same field again with new props. The outcome is read from the
 * `onCommit` mock, the input's value and the text of the status element.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { FieldNoticeProvider } from './FieldNoticeProvider';
import { useDeferUpdate } from './useDeferUpdate';

beforeEach(() => void vi.useFakeTimers());
// Unmounts while the fake clock is still installed, so that whatever unmounting commits or cancels
// runs on the clock that the test has used.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const onCommit = vi.fn();

interface FieldProps {
  stored: string;
  time?: number;
  isEditable?: boolean;
}

function Field({ stored, time = 1, isEditable }: FieldProps) {
  const { value, setValue, flush } = useDeferUpdate({
    storedValue: stored,
    updateTime: time,
    isEditable,
    isValid: (text) => text !== '',
    onCommit,
  });
  return <input value={value} onChange={({ target }) => setValue(target.value)} onBlur={flush} />;
}

/**
 * Clears the shared mock first, so that `onCommit.mock.calls` holds only the commits of the
 * current test.
 */
function renderField(props: FieldProps) {
  onCommit.mockClear();
  const toPage = (fieldProps: FieldProps) => (
    <I18nProvider {...englishLocaleData}>
      <FieldNoticeProvider>
        <Field {...fieldProps} />
      </FieldNoticeProvider>
    </I18nProvider>
  );
  const { rerender } = render(toPage(props));
  const input = screen.getByRole<HTMLInputElement>('textbox');
  act(() => input.focus());
  return {
    input,
    receive: (next: FieldProps) => rerender(toPage(next)),
    /** Types one character every 500 ms, so that there is never a pause. */
    type(text: string) {
      for (const character of text) {
        // Appends to what the field shows now, not to what was typed so far, so a text that was
        // replaced in between changes the result.
        fireEvent.input(input, { target: { value: input.value + character } });
        act(() => vi.advanceTimersByTime(500));
      }
    },
  };
}

const getNotice = () => screen.getByRole('status').textContent;

test('a text is saved every few seconds while the user types without a pause', () => {
  const { input, receive, type } = renderField({ stored: '' });
  type('wood a');
  // Six keys at 500 ms each take 3000 ms, which is `DEFER_COMMIT_MAX_WAIT`. The pause of 1000 ms
  // never occurs.
  expect(onCommit.mock.calls).toEqual([['wood a', undefined]]);
  receive({ stored: 'wood a' });
  // The service's response arrives while the user types on.
  type('sh ');
  // Only the time differs, not the text, so the edit does not count as outdated: the 3000 ms limit
  // stays, and the next commit has no second argument.
  receive({ stored: 'wood a', time: 5 });
  type('gla');
  expect(onCommit.mock.calls.slice(1)).toEqual([['wood ash gla', undefined]]);
  expect([input.value, getNotice()]).toEqual(['wood ash gla', '']);
});

test('saving a trimmed text in mid-sentence keeps the space that was just typed', () => {
  const { input, receive, type } = renderField({ stored: '' });
  type('thin ');
  act(() => vi.advanceTimersByTime(1000));
  // 'thin ' has been committed and equals 'thin' once trimmed, so the edit survives and 'co'
  // follows the space.
  receive({ stored: 'thin' });
  type('co');
  expect([input.value, getNotice()]).toEqual(['thin co', '']);
});

test('a text that crosses another one is saved only once, and a notice says when it is replaced', () => {
  const { input, receive, type } = renderField({ stored: 'ash', time: 3 });
  type('es');
  // The user started from 'ash' of time 3, which is no longer stored. From the next key on there
  // is no maximum wait, so 14 more keys in 7000 ms commit nothing, and the later commit passes 3.
  receive({ stored: 'theirs', time: 7 });
  type(' and more clay');
  expect(onCommit).not.toHaveBeenCalled();
  act(() => vi.advanceTimersByTime(1000));
  expect(onCommit.mock.calls).toEqual([['ashes and more clay', 3]]);

  receive({ stored: 'ashes and more clay', time: 3 });
  expect(getNotice()).toBe('');
  // The edit is committed by now, so a different stored text replaces it and raises the notice.
  receive({ stored: 'theirs', time: 8 });
  expect(input.value).toBe('theirs');
  expect(getNotice()).toContain('changed elsewhere');

  act(() => vi.advanceTimersByTime(2000));
  type('!');
  expect(getNotice()).toBe('');
});

test.each([
  ['stays', 'somebody else', 'b', 'changed elsewhere'],
  ['goes', 'the user', 'Escape', ''],
])('the notice %s if %s closes the dialog of its field', (_, _closer, key, expected) => {
  const { input, receive, type } = renderField({ stored: 'ash', time: 3 });
  type('es');
  receive({ stored: 'theirs', time: 7 });
  act(() => vi.advanceTimersByTime(2000));
  receive({ stored: 'ashes', time: 3 });
  receive({ stored: 'theirs', time: 8 });
  expect(getNotice()).toContain('changed elsewhere');
  // The field has to be marked as closing before the key arrives, because the key tells who closes
  // the dialog.
  input.parentElement?.toggleAttribute('data-closing', true);
  fireEvent.keyDown(input, { key });
  act(() => vi.advanceTimersByTime(100));
  expect(getNotice()).toContain(expected);
  // Every string contains the empty string, so the check above proves nothing in the Escape case.
  if (!expected) expect(getNotice()).toBe('');
});

test('a field that closes in mid-word saves what was typed until then', () => {
  const { receive, type } = renderField({ stored: '' });
  type('a');
  // Only 500 ms have passed since the key, so it is the loss of `isEditable` that commits the
  // text, not the timer.
  receive({ stored: '', isEditable: false });
  expect(onCommit.mock.calls).toEqual([['a', undefined]]);
});
