import '../tokens.css';
import '../base.css';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { ConfirmModal } from '../modals/ConfirmModal';
import { useDoubleEnterAsEnter } from './useDoubleEnterAsEnter';

afterEach(cleanup);

function Example({ onAccept }: { onAccept: () => void }) {
  useDoubleEnterAsEnter();
  const [isAsking, setIsAsking] = useState(false);
  return (
    <I18nProvider {...englishLocaleData}>
      <button type="button" onClick={() => setIsAsking(true)}>
        Archive
      </button>
      <ConfirmModal
        isVisible={isAsking}
        headerElement="Archive?"
        mainElement="This action is irreversible."
        onDecline={() => setIsAsking(false)}
        onAccept={onAccept}
      />
    </I18nProvider>
  );
}

test.each([
  ['a held Enter', '{Enter>}', '{Enter>5/}'],
  ['a double Enter', '{Enter}', '{Enter}'],
  ['a double Space', ' ', ' '],
])('%s opens a question without answering it, and a later one does', async (_, first, second) => {
  const accept = vi.fn();
  render(<Example onAccept={accept} />);
  screen.getByText('Archive').focus();
  await userEvent.keyboard(first);
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Accept' })));
  await userEvent.keyboard(second);
  expect(accept).not.toHaveBeenCalled();

  // Each press that follows too soon is ignored as well.
  const press = async () => {
    await userEvent.keyboard('{Enter}');
    return accept.mock.calls.length;
  };
  await expect.poll(press, { interval: 500 }).toBe(1);
});
