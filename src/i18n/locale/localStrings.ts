import { countryNames } from '../catalogs/countryNames';
import { enLocale } from '../catalogs/enLocale';
import { noTranslate } from '../catalogs/noTranslate';
import type { Messages } from '../MessageId';
import { loadedStrings } from './loadedStrings';

/**
 * The complete English messages. The main process and the small windows import them at their start, the main window
 * only through `LazyModule`.
 */
export const localStrings: Messages = Object.assign(loadedStrings, noTranslate, countryNames, enLocale);
