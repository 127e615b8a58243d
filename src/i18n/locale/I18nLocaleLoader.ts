/*
 * Picks the language a process starts in, loads its messages and formats, and keeps the result
 * until another language is loaded. An instance comes only from `create`, which waits for the
 * stored or detected language, so `localeData` matches that choice from the start. Later changes
 * go through the same `loadLanguageMessages`, which can also store the selection.
 */
import { logError } from '../../base/logError';
import type { LanguageCode } from '../../model/enums/LanguageCode';
import { SUPPORTED_LANGUAGE_CODES } from '../../model/enums/SUPPORTED_LANGUAGE_CODES';
import { timeFormatters } from '../formatting/timeFormatters';
import type { LocaleData } from './LocaleData';
import { languageImports } from './languageImports';
import { loadedStrings } from './loadedStrings';
import { parseLocaleForLanguageCode } from './parseLocaleForLanguageCode';

const ENGLISH: LocaleData = { locale: 'en', messages: loadedStrings, timeFormatters };

/** The storage key of the language that the user selected. */
export const LOCAL_STORAGE_LANGUAGE_CODE_KEY = 'velmo:language-code';

export interface LocaleStorage {
  getItem(key: string): string | null | undefined;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
}

interface Options {
  /** A locale such as "en" or "en_US". Used when the user has not selected a language. */
  detectedLocale: string;
  storage?: LocaleStorage | undefined;
}

/** Holds the current UI language of a process and loads other languages on demand. */
export class I18nLocaleLoader {
  /**
   * Passes `setAsDefault: false`, so that a merely detected language is not stored as the user's
   * selection. Rejects if the language fails to load.
   */
  static async create(options: Options): Promise<I18nLocaleLoader> {
    const loader = new I18nLocaleLoader(options.storage);
    await loader.loadLanguageMessages({
      languageCode: loader._chooseLanguage(options.detectedLocale),
      setAsDefault: false,
    });
    return loader;
  }

  private _localeData = ENGLISH;

  private constructor(private readonly _storage: LocaleStorage | undefined) {}

  /** Replaced with a new object whenever the language changes. */
  get localeData(): LocaleData {
    return this._localeData;
  }

  async loadLanguageMessages({
    languageCode,
    setAsDefault,
  }: {
    languageCode: string;
    setAsDefault: boolean;
  }): Promise<void> {
    if (!isLanguageCode(languageCode)) {
      throw new Error(`I18nLocaleLoader#loadLanguageMessages() unsupported language: ${languageCode}`);
    }
    // Assigned only once the load has succeeded, and stored after that, so a failed load leaves
    // both the current language and the stored one as they were.
    this._localeData = await loadLocaleData(languageCode);
    if (setAsDefault) this._storage?.setItem(LOCAL_STORAGE_LANGUAGE_CODE_KEY, languageCode);
  }

  /**
   * A stored code counts only if it is exactly a supported one. Anything else is removed, and the
   * detected locale decides.
   */
  private _chooseLanguage(detectedLocale: string): LanguageCode {
    const stored = this._storage?.getItem(LOCAL_STORAGE_LANGUAGE_CODE_KEY);
    if (isLanguageCode(stored)) return stored;
    this._storage?.removeItem(LOCAL_STORAGE_LANGUAGE_CODE_KEY);
    return parseLocaleForLanguageCode(detectedLocale);
  }
}

function isLanguageCode(value: unknown): value is LanguageCode {
  return SUPPORTED_LANGUAGE_CODES.some((code) => code === value);
}

/**
 * English needs no import. For other languages the error is logged here and thrown again, so
 * callers need not log it but must handle the rejection.
 */
async function loadLocaleData(locale: LanguageCode): Promise<LocaleData> {
  if (locale === 'en') return ENGLISH;
  try {
    const { importedMessages, timeFormatters } = await languageImports(locale);
    return { locale, messages: importedMessages, timeFormatters };
  } catch (error) {
    logError(error, 'I18nLocaleLoader#loadLanguageMessages()');
    throw error;
  }
}
