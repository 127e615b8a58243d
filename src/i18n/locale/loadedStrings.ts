import { firstScreensLocale } from '../catalogs/firstScreensLocale';
import { noTranslate } from '../catalogs/noTranslate';
import type { Messages } from '../MessageId';

/**
 * The English messages that have been loaded so far, to which every language falls back. A page starts with those of
 * the first screens. Importing `localStrings.ts` adds all others to this object, which `LazyModule` does.
 */
export const loadedStrings: Partial<Messages> = { ...noTranslate, ...firstScreensLocale };
