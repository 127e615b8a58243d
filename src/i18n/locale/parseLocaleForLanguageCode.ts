import type { LanguageCode } from '../../model/enums/LanguageCode';
import { SUPPORTED_LANGUAGE_CODES } from '../../model/enums/SUPPORTED_LANGUAGE_CODES';

/** Returns the supported language closest to a locale such as "en_US", or English if there is none. */
export function parseLocaleForLanguageCode(locale: string): LanguageCode {
  const tag = locale.replaceAll('_', '-').toLowerCase();
  const language = getLanguage(tag);
  return (
    SUPPORTED_LANGUAGE_CODES.find((code) => code.toLowerCase() === tag) ??
    SUPPORTED_LANGUAGE_CODES.find((code) => code === language) ??
    SUPPORTED_LANGUAGE_CODES.find((code) => getLanguage(code) === language) ??
    'en'
  );
}

function getLanguage(tag: string): string {
  return tag.split('-', 1)[0] ?? '';
}
