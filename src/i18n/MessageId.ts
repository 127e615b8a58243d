import type { enLocale } from './catalogs/enLocale';
import type { noTranslate } from './catalogs/noTranslate';

/** Every text the interface can show. */
export type MessageId = keyof typeof enLocale | keyof typeof noTranslate;

/** Message ids with their texts, as one language's screens read them. */
export type Messages = Readonly<Record<MessageId, string>>;
