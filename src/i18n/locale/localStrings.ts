import { enLocale } from '../catalogs/enLocale';
import { noTranslate } from '../catalogs/noTranslate';
import type { Messages } from '../MessageId';

/**
 * The complete English messages. Every language falls back to them, and the main process always uses them.
 */
export const localStrings: Messages = { ...noTranslate, ...enLocale };
