/*
 * Runs the provider with a real loader and checks that a language change reaches messages, dates
 * and numbers, survives a restart and can be retried after a failed load. `Window` feeds the
 * provider's current `localeData` to `I18nProvider`, and `Screen` shows a sample of each kind for
 * `read` to collect. The tests drive changes through `language`.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import moment from 'moment';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SUPPORTED_LANGUAGE_CODES } from '../../model/enums/SUPPORTED_LANGUAGE_CODES';
import { FormattedMessage } from '../FormattedMessage';
import { I18nProvider } from '../I18nProvider';
import { useI18n } from '../useI18n';
import { I18nLocaleLoader } from './I18nLocaleLoader';
import { I18nLocaleProvider } from './I18nLocaleProvider';
import { type I18nLocale, useI18nLocale } from './useI18nLocale';
import './localStrings';

let stored: Map<string, string>;
const storage = {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: string) => void stored.set(key, value),
  removeItem: (key: string) => void stored.delete(key),
};

beforeEach(() => {
  stored = new Map();
});
afterEach(cleanup);

/**
 * Reassigned whenever `Window` renders, so tests must read it again after a change to see the new
 * state.
 */
let language: I18nLocale;

function Window() {
  language = useI18nLocale();
  return (
    <I18nProvider {...language.localeData}>
      <Screen />
    </I18nProvider>
  );
}

/**
 * The date is formatted without a locale of its own, so its language shows whether moment's global
 * one was set before this rendered.
 */
function Screen() {
  const { locale, momentParams, formatNumber } = useI18n();
  return (
    <main>
      <FormattedMessage id="_.theme.dark" tagName="h1" />
      <time>{moment('2024-03-05').format(momentParams.today)}</time>
      <output>{formatNumber(1234.5)}</output>
      <code>{locale}</code>
    </main>
  );
}

/**
 * Acts as a restart: the old tree is unmounted and a new loader reads the same `stored` map.
 */
async function openWindow(): Promise<I18nLocaleLoader> {
  cleanup();
  const i18nLocaleLoader = await I18nLocaleLoader.create({ detectedLocale: 'en', storage });
  render(
    <I18nLocaleProvider i18nLocaleLoader={i18nLocaleLoader}>
      <Window />
    </I18nLocaleProvider>,
  );
  return i18nLocaleLoader;
}

const read = () => [...screen.getByRole('main').children].map((element) => element.textContent).join(' | ');

test('every language applies immediately when selected and is restored after a restart', async () => {
  const shown = new Map<string, string>();
  await openWindow();
  for (const code of SUPPORTED_LANGUAGE_CODES) {
    await act(() => language.changeLanguage(code));
    shown.set(code, read());
    // The detected locale is `en`, so after reopening, another language can only come from the
    // storage.
    await openWindow();
    expect(read()).toBe(shown.get(code));
    expect(read()).toContain(`| ${code}`);
  }
  expect(shown.get('en')).toBe('Dark | Tuesday, March 5 | 1,234.5 | en');
  expect(shown.get('ar')).toBe('داكن | الثلاثاء, مارس 5 | 1,234.5 | ar');
  expect(shown.get('de')).toContain('Dienstag, März 5 | 1.234,5');
  expect(shown.get('no')).toContain('tirsdag, mars 5');
  expect(shown.get('pt-BR')).toContain('terça-feira, março 5');
});

test('ignores a language change while another one is loading', async () => {
  const loader = await openWindow();
  const load = vi.spyOn(loader, 'loadLanguageMessages');
  // Both calls start before the provider renders again, so the second is stopped by its ref and
  // not by its state.
  await act(() => Promise.all([language.changeLanguage('de'), language.changeLanguage('es')]));
  expect(load).toHaveBeenCalledOnce();
  expect(language).toMatchObject({ localeData: { locale: 'de' }, isChangeLanguageRunning: false });
});

test('shows an alert when a language fails to load, and allows another attempt', async () => {
  const alert = vi.fn();
  vi.stubGlobal('alert', alert);
  const loader = await openWindow();
  // Only the first call is rejected. The later switch to `es` uses the real method and works only
  // if the running flag was cleared.
  vi.spyOn(loader, 'loadLanguageMessages').mockRejectedValueOnce(new Error('The file is gone'));
  await act(() => language.changeLanguage('de'));
  expect(alert).toHaveBeenCalledWith('Something went wrong, please try again');
  expect(language.localeData.locale).toBe('en');
  await act(() => language.changeLanguage('es'));
  expect(language.localeData.locale).toBe('es');
});
