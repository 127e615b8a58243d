/*
 * Derives the union of language codes from the supported list, so the two can't diverge.
 */
import type { SUPPORTED_LANGUAGE_CODES } from './SUPPORTED_LANGUAGE_CODES';

export type LanguageCode = (typeof SUPPORTED_LANGUAGE_CODES)[number];
