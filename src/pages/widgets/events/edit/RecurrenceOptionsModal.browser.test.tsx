/*
 * Checks in a real browser that one press of Enter confirms the scope of a change and does nothing
 * else. The focus goes back to the event's button as soon as the question closes, so the same
 * press could click that button too.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import { RecurrenceOptionsModal } from './RecurrenceOptionsModal';

afterEach(cleanup);

interface CalendarProps {
  onOpen: () => void;
  onConfirm: (scope: string) => void;
}

/**
 * A small calendar with one event. A click on the event opens it, and the key "m" brings up the
 * question.
 */
function Calendar({ onOpen, onConfirm }: CalendarProps) {
  const [isAsking, setIsAsking] = useState(false);
  return (
    <I18nProvider {...englishLocaleData}>
      <button type="button" onKeyDown={({ key }) => key === 'm' && setIsAsking(true)} onClick={onOpen}>
        Wheel class
      </button>
      <RecurrenceOptionsModal
        mode="update"
        isVisible={isAsking}
        options={['onlyThis', 'allEvents']}
        onClose={() => setIsAsking(false)}
        onConfirm={(scope) => {
          setIsAsking(false);
          onConfirm(scope);
        }}
      />
    </I18nProvider>
  );
}

test('the press of Enter that answers the question does not also open the event behind it', async () => {
  const onOpen = vi.fn();
  const onConfirm = vi.fn();
  render(<Calendar onOpen={onOpen} onConfirm={onConfirm} />);
  const event = screen.getByRole('button', { name: 'Wheel class' });
  event.focus();
  // A key asks the question, because a click would call `onOpen` and spoil the last check.
  await userEvent.keyboard('m');
  const option = await screen.findByRole('radio', { name: 'This event' });
  // Enter goes to the focused element, so the press has to wait until the question has taken the
  // focus.
  await waitFor(() => expect(document.activeElement).toBe(option));
  await userEvent.keyboard('{Enter}');
  expect(onConfirm).toHaveBeenCalledWith('onlyThis');
  // The click to rule out can only happen once the focus is back, so checking `onOpen` earlier
  // would prove little.
  await waitFor(() => expect(document.activeElement).toBe(event));
  expect(onOpen).not.toHaveBeenCalled();
});
