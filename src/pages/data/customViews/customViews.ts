import { cardDueDateFromString } from '../../../model/cards/cardDueDate';
import { CustomViewStatus } from '../../../model/enums/CustomViewStatus';
import { CustomViewType } from '../../../model/enums/CustomViewType';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { CustomViewRecord } from '../../../model/records/CustomViewRecord';

/** The view types that this version can show. Other clients may create more. */
export const CUSTOM_VIEW_TYPE_WHITELIST: readonly unknown[] = Object.values(CustomViewType);

export function isCustomViewActive({ status, metadata }: CustomViewRecord): boolean {
  return status !== CustomViewStatus.DELETED && CUSTOM_VIEW_TYPE_WHITELIST.includes(metadata?.type);
}

/** Returns the IDs of the boards that the view covers. */
export function getCustomViewBoardIds(view: CustomViewRecord | null): readonly string[] {
  const ids = view?.metadata?.boardsIds;
  return Array.isArray(ids) ? ids : [];
}

/** In ascending order, the earliest due date comes first and cards without a due date come last. */
export function getDueDateSortKey({ card }: { readonly card: CardRecord }): number {
  return card.dueDate ? cardDueDateFromString(card.dueDate).date : Number.MAX_SAFE_INTEGER;
}

/** In ascending order, the most recently completed card comes first and never-completed cards come last. */
export function getCompletionSortKey({ card }: { readonly card: CardRecord }): number {
  return card.isCheckedUpdateTime === null ? Number.MAX_SAFE_INTEGER : -card.isCheckedUpdateTime;
}
