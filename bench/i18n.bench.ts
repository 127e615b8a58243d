/*
 * Measures formatting messages, switching the language and the size of the largest translation.
 * The first two run the application's own classes in this process, while the size comes from
 * compressing the built chunks on disk.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { englishLocaleData } from '../src/i18n/locale/englishLocaleData';
import { I18nLocaleLoader } from '../src/i18n/locale/I18nLocaleLoader';
import { VelmoI18n } from '../src/i18n/VelmoI18n';
import { SUPPORTED_LANGUAGE_CODES } from '../src/model/enums/SUPPORTED_LANGUAGE_CODES';
import type { Bench } from './Bench';

/** Returns a language's gzipped size in kB. The build emits one chunk per language next to this file. */
function getLanguageSize(languageCode: string): number {
  // The hyphen ends the code, so that de does not match a file such as desk-1.js.
  const name = readdirSync(import.meta.dirname).find((file) => file.startsWith(`${languageCode}-`));
  if (!name) throw new Error(`${languageCode} was not built as a separate chunk`);
  return gzipSync(readFileSync(join(import.meta.dirname, name))).length / 1000;
}

export default async function (bench: Bench) {
  const i18n = new VelmoI18n(englishLocaleData);
  await bench.measure('10,000 formatted messages', '< 50 ms', () => {
    // Four messages in each of 2,500 rounds make 10,000, and the changing interval varies the
    // values.
    for (let interval = 0; interval < 2_500; interval++) {
      i18n.formatMessage('_.buttons.cancel');
      i18n.formatMessage('_.calendar.recurrence.monthly.onDate.plural', { interval, day: '3rd' });
      i18n.formatMessage('_.calendar.recurrence.daily.plural', { interval });
      i18n.formatMessage('_.buttons.snooze-for-minutes', { minutes: interval });
    }
  });

  const loader = await I18nLocaleLoader.create({ detectedLocale: 'en' });
  // Runs once and without a warm-up, because a module that was imported before would not be loaded
  // again.
  await bench.measure(
    'switch the language',
    '< 50 ms',
    () => loader.loadLanguageMessages({ languageCode: 'de', setAsDefault: false }),
    { runs: 1, warmUps: 0 },
  );
  // English is left out, because it is imported directly as englishLocaleData.
  const translated = SUPPORTED_LANGUAGE_CODES.filter((code) => code !== 'en');
  bench.report(
    'the largest language, gzipped',
    '< 60 kB',
    Math.max(...translated.map(getLanguageSize)),
    'kB',
  );
}
