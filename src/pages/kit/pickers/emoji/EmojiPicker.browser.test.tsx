import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import { EmojiPicker } from './EmojiPicker';
import { isOneEmoji, loadEmojiEntries } from './emojiEntries';

afterEach(cleanup);

function show(currentValue?: string) {
  const onPick = vi.fn();
  render(
    <I18nProvider {...englishLocaleData}>
      <EmojiPicker title="Board" currentValue={currentValue} onPick={onPick} />
    </I18nProvider>,
  );
  return onPick;
}

const findEmojis = async () => (await screen.findAllByRole('option')).map((option) => option.textContent);

test('searches by name or by emoji, and reports when nothing matches', async () => {
  const onPick = show();
  await findEmojis();
  expect(document.activeElement).toBe(screen.getByRole('textbox', { name: 'Search' }));

  await userEvent.keyboard('AVOCADO');
  await waitFor(async () => expect(await findEmojis()).toEqual(['🥑']));
  await userEvent.click(screen.getByRole('option', { name: 'avocado' }));
  expect(onPick.mock.calls).toEqual([['🥑']]);

  await userEvent.fill(screen.getByRole('textbox'), '🧑🏽‍🚒');
  await waitFor(async () => expect(await findEmojis()).toEqual(['🧑🏽‍🚒']));
  await userEvent.fill(screen.getByRole('textbox'), 'xyzzy');
  await waitFor(() => expect(screen.getByRole('status').textContent).toBe('No matching emojis found'));
});

test('Enter in the search field picks the first match, also before the results are shown', async () => {
  const onPick = show();
  await findEmojis();
  await userEvent.keyboard('{Enter}avocado{Enter}');
  expect(onPick.mock.calls).toEqual([['🥑']]);
  await userEvent.fill(screen.getByRole('textbox'), 'xyzzy');
  await userEvent.keyboard('{Enter}');
  expect(onPick.mock.calls).toEqual([['🥑']]);
});

test('the arrow keys reach emojis outside the viewport', async () => {
  const onPick = show();
  await findEmojis();
  await userEvent.tab();
  await userEvent.keyboard(`{ArrowRight}${'{ArrowDown}'.repeat(30)}{Enter}`);
  const entries = await loadEmojiEntries();
  expect(onPick.mock.calls).toEqual([[entries[301]?.emoji]]);
});

test('the Remove button is shown only when there is a current emoji', async () => {
  const onPick = show('🥑');
  await userEvent.click(screen.getByRole('button', { name: 'Remove' }));
  expect(onPick.mock.calls).toEqual([[]]);
  cleanup();
  show();
  expect(screen.queryByRole('button', { name: 'Remove' })).toBeNull();
});

test('every entry is a single standard (RGI) emoji sequence', async () => {
  const entries = await loadEmojiEntries();
  expect(entries.length).toBeGreaterThan(1800);
  expect(entries.filter(({ emoji }) => !isOneEmoji(emoji))).toEqual([]);
});
