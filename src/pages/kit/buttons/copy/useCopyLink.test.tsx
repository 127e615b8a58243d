/*
 * Tests copying through a stubbed clipboard: which links are rewritten, which toast appears, and
 * how CopyButtonAsync recovers from failures. The hook and the component run inside the i18n and
 * toast providers, so toasts are checked as rendered text. Each test starts with a clipboard that
 * accepts the text, and the failure tests override that.
 */
import { act, cleanup, render, renderHook, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import { ServiceOriginsContext } from '../../hooks/ServiceOriginsContext';
import { MiniToastNotificationsProvider } from '../../toasts/MiniToastNotificationsProvider';
import { CopyButtonAsync } from './CopyButtonAsync';
import { useCopyLink } from './useCopyLink';

const writeText = vi.fn<(text: string) => Promise<void>>();
const origins = { api: 'https://api.example', web: 'https://web.example' };

beforeEach(() => {
  writeText.mockReset().mockResolvedValue();
  vi.stubGlobal('navigator', { ...navigator, clipboard: { writeText } });
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

function App({ children }: { children: ReactNode }) {
  return (
    <ServiceOriginsContext value={origins}>
      <I18nProvider {...englishLocaleData}>
        <MiniToastNotificationsProvider>{children}</MiniToastNotificationsProvider>
      </I18nProvider>
    </ServiceOriginsContext>
  );
}

/**
 * Running the call inside act lets the toast's state update render before the caller looks for its
 * text.
 */
function copy(link: string): Promise<boolean> {
  const { result } = renderHook(useCopyLink, { wrapper: App });
  return act(() => result.current(link));
}

// Only a localhost origin at the very start is replaced. In the second link the host name goes on
// after "localhost", and in the third the origin appears later in the path, so both are copied
// unchanged.
test.each([
  ['https://localhost/boards/1', 'https://web.example/boards/1'],
  ['https://localhost.example/a', 'https://localhost.example/a'],
  ['https://a.example/https://localhost/b', 'https://a.example/https://localhost/b'],
])('%s is copied as %s', async (link, copied) => {
  expect(await copy(link)).toBe(true);
  expect(writeText).toHaveBeenCalledWith(copied);
  // getByText throws if nothing matches, so this line is an assertion too.
  screen.getByText('Link copied to clipboard');
});

test('returns false and shows an error when copying fails', async () => {
  writeText.mockRejectedValue(new DOMException('Document is not focused', 'NotAllowedError'));
  expect(await copy('https://a.example')).toBe(false);
  expect(screen.queryByText('Link copied to clipboard')).toBeNull();
  screen.getByText(/try again/i);
});

test('CopyButtonAsync reports and retries a failed request, and caches a fetched link', async () => {
  const fetchLink = vi.fn(async () => 'https://a.example').mockRejectedValueOnce(new Error('offline'));
  const onCopied = vi.fn();
  render(<CopyButtonAsync fetchLink={fetchLink} label="Copy" onCopied={onCopied} />, { wrapper: App });
  const click = () => act(async () => screen.getByRole('button', { name: 'Copy' }).click());

  // The first click fails in fetchLink, so nothing reaches the clipboard. The second fetches and
  // caches the link, but the clipboard rejects it. The third copies the cached link, which gives
  // two fetches, two writes and one onCopied call.
  await click();
  expect(writeText).not.toHaveBeenCalled();
  screen.getByText(/try again/i);
  writeText.mockRejectedValueOnce(new DOMException('Document is not focused', 'NotAllowedError'));
  await click();
  expect(onCopied).not.toHaveBeenCalled();
  await click();
  expect(onCopied).toHaveBeenCalledTimes(1);
  expect(fetchLink).toHaveBeenCalledTimes(2);
  expect(writeText).toHaveBeenCalledTimes(2);
});
