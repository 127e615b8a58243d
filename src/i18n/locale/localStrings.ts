import { enLocale } from '../catalogs/enLocale';
import { noTranslate } from '../catalogs/noTranslate';
import type { Messages } from '../MessageId';

/** The complete English texts: what every language falls back to, and what the main process always shows. */
export const localStrings: Messages = { ...noTranslate, ...enLocale };
