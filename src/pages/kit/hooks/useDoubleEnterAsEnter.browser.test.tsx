import '../tokens.css';
import '../base.css';
import { act, cleanup, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { ConfirmModal } from '../modals/ConfirmModal';
import { useDoubleEnterAsEnter } from './useDoubleEnterAsEnter';

afterEach(cleanup);

function Example() {
  useDoubleEnterAsEnter();
  const [isAsking, setIsAsking] = useState(false);
  const close = () => setIsAsking(false);
  return (
    <I18nProvider {...englishLocaleData}>
      <button type="button" onClick={() => setIsAsking(true)}>
        Archive
      </button>
      <ConfirmModal
        isVisible={isAsking}
        headerElement="Archive?"
        mainElement="This action is irreversible."
        onDecline={close}
        onAccept={close}
      />
    </I18nProvider>
  );
}

/** Returns whether the focused button reacts to the key, which is pressed at the given time. */
function press(key: string, timeStamp: number, repeat = false): boolean {
  const event = new KeyboardEvent('keydown', { key, repeat, bubbles: true, cancelable: true });
  Object.defineProperty(event, 'timeStamp', { value: timeStamp });
  return (document.activeElement as HTMLElement).dispatchEvent(event);
}

test.each(['Enter', ' '])(
  'the key "%s" that opens a question answers it only when pressed anew',
  async (key) => {
    render(<Example />);
    const opener = screen.getByText('Archive');
    opener.focus();
    expect(press(key, 1000)).toBe(true);
    act(() => opener.click());
    await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Accept' })));

    // A double press, a key that is held for long, and one more press too soon after it.
    expect([press(key, 1200), press(key, 1900, true), press(key, 2100)]).toEqual([false, false, false]);
    expect([press(key, 2600), press(key, 2700)]).toEqual([true, true]);
  },
);

test('a double Enter does not choose from the options of a question either', async () => {
  render(<Example />);
  const opener = screen.getByText('Archive');
  opener.focus();
  press('Enter', 1000);
  act(() => opener.click());
  const option = Object.assign(document.createElement('input'), { type: 'radio' });
  (await screen.findByRole('button', { name: 'Accept' })).before(option);
  option.focus();
  expect([press('Enter', 1200), press('Enter', 1700)]).toEqual([false, true]);
});

test('holding Enter does not answer a question that was still fading out when the key was pressed', async () => {
  render(<Example />);
  const opener = screen.getByText('Archive');
  opener.focus();
  act(() => opener.click());
  const accept = await screen.findByRole('button', { name: 'Accept' });
  await waitFor(() => expect(document.activeElement).toBe(accept));
  act(() => accept.click());
  press('Enter', 1000);
  act(() => opener.click());
  await waitFor(() => expect(document.activeElement?.textContent).toBe('Accept'));
  expect(press('Enter', 1600, true)).toBe(false);
});

test('the key that closes a question can be pressed at once in the dialog below it', async () => {
  render(
    <div role="dialog" aria-modal="true">
      <Example />
      <button type="button">Next</button>
    </div>,
  );
  act(() => screen.getByText('Archive').click());
  const accept = await screen.findByRole('button', { name: 'Accept' });
  await waitFor(() => expect(document.activeElement).toBe(accept));
  expect(press('Enter', 1000)).toBe(true);
  act(() => accept.click());

  const next = screen.getByText('Next');
  act(() => next.focus());
  expect(document.activeElement).toBe(next);
  expect(press('Enter', 1100)).toBe(true);
});
