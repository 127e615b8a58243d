import { cardDueDateFromString } from '../../../model/cards/cardDueDate';
import { CustomViewStatus } from '../../../model/enums/CustomViewStatus';
import { CustomViewType } from '../../../model/enums/CustomViewType';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { CustomViewRecord } from '../../../model/records/CustomViewRecord';

/** Other clients may know more types. */
export const CUSTOM_VIEW_TYPE_WHITELIST: readonly unknown[] = Object.values(CustomViewType);

export function isCustomViewActive({ status, metadata }: CustomViewRecord): boolean {
  return status !== CustomViewStatus.DELETED && CUSTOM_VIEW_TYPE_WHITELIST.includes(metadata?.type);
}

/** The boards that it reports on. */
export function getCustomViewBoardIds(view: CustomViewRecord | null): readonly string[] {
  const ids = view?.metadata?.boardsIds;
  return Array.isArray(ids) ? ids : [];
}

/** Sorts what is due first to the top, and cards without a date to the end. */
export function getDueDateSortKey({ card }: { readonly card: CardRecord }): number {
  return card.dueDate ? cardDueDateFromString(card.dueDate).date : Number.MAX_SAFE_INTEGER;
}

/** Sorts what was completed last to the top, and cards that never were to the end. */
export function getCompletionSortKey({ card }: { readonly card: CardRecord }): number {
  return card.isCheckedUpdateTime === null ? Number.MAX_SAFE_INTEGER : -card.isCheckedUpdateTime;
}
