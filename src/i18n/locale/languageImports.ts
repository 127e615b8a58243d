/*
 * Loads the module of a language on demand. `languageImports` checks the code against the keys of
 * the import table, awaits the matching dynamic import and then puts back moment's global locale.
 * English has no entry, so asking for it rejects just like an unknown code.
 */
import moment from 'moment';
import type { LanguageCode } from '../../model/enums/LanguageCode';
import type { LanguageModule } from './LanguageModule';

/** Every language is a lazily loaded chunk, except English, which `loadedStrings.ts` holds. */
const LANGUAGES: Readonly<Record<Exclude<LanguageCode, 'en'>, () => Promise<LanguageModule>>> = {
  'zh-CN': () => import('../catalogs/zh-CN'),
  'zh-TW': () => import('../catalogs/zh-TW'),
  fr: () => import('../catalogs/fr'),
  de: () => import('../catalogs/de'),
  it: () => import('../catalogs/it'),
  ja: () => import('../catalogs/ja'),
  ko: () => import('../catalogs/ko'),
  'pt-BR': () => import('../catalogs/pt-BR'),
  ru: () => import('../catalogs/ru'),
  es: () => import('../catalogs/es'),
  he: () => import('../catalogs/he'),
  ar: () => import('../catalogs/ar'),
  cs: () => import('../catalogs/cs'),
  da: () => import('../catalogs/da'),
  hu: () => import('../catalogs/hu'),
  id: () => import('../catalogs/id'),
  no: () => import('../catalogs/no'),
  nl: () => import('../catalogs/nl'),
  pl: () => import('../catalogs/pl'),
  ro: () => import('../catalogs/ro'),
  sk: () => import('../catalogs/sk'),
  sv: () => import('../catalogs/sv'),
  th: () => import('../catalogs/th'),
  tr: () => import('../catalogs/tr'),
  uk: () => import('../catalogs/uk'),
};

export async function languageImports(languageCode: string): Promise<LanguageModule> {
  if (!isTranslated(languageCode)) {
    throw new Error(`I18nLocaleLoader#loadLanguageModules unsupported languageCode ${languageCode}`);
  }
  const previousLocale = moment.locale();
  try {
    // The `await` matters: without it, `finally` would run before the chunk was evaluated, and the
    // chunk could still change the global locale afterwards.
    return await LANGUAGES[languageCode]();
  } finally {
    // Defining a locale also makes it moment's global locale, so restore the previous one.
    moment.locale(previousLocale);
  }
}

function isTranslated(languageCode: string): languageCode is keyof typeof LANGUAGES {
  // Inherited names such as "toString" don't count as languages. The comparison is case-sensitive:
  // "zh-CN" passes, "zh-cn" doesn't.
  return Object.hasOwn(LANGUAGES, languageCode);
}
