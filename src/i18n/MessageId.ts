import type { countryNames } from './catalogs/countryNames';
import type { enLocale } from './catalogs/enLocale';
import type { noTranslate } from './catalogs/noTranslate';

/** The ID of any message in the catalogs. */
export type MessageId = keyof typeof enLocale | keyof typeof noTranslate | keyof typeof countryNames;

/** The complete messages of one language, by ID. */
export type Messages = Readonly<Record<MessageId, string>>;
