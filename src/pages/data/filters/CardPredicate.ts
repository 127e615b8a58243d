import type { CardRecord } from '../../../model/records/CardRecord';
import type { CustomFieldValueRecord } from '../../../model/records/CustomFieldValueRecord';

/** Data that filters need but that is not on the card record. */
interface CardFilterContext {
  readonly boardId?: string;
  /** Keyed by custom field ID. */
  readonly customFieldValues?: ReadonlyMap<string, CustomFieldValueRecord>;
}

export type CardPredicate = (card: CardRecord, context?: CardFilterContext) => boolean;
