import { memoize } from 'es-toolkit';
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

/**
 * Returns a sort key: in ascending order, the earliest due date comes first and cards without a due date come last.
 * Many cards share a due date, and each date is parsed only once.
 */
export function createDueDateSortKey(): (entry: { readonly card: CardRecord }) => number {
  const parse = memoize((dueDate: string) => cardDueDateFromString(dueDate).date);
  return ({ card: { dueDate } }) => (dueDate ? parse(dueDate) : Number.MAX_SAFE_INTEGER);
}

/** In ascending order, the most recently completed card comes first and never-completed cards come last. */
export function getCompletionSortKey({ card }: { readonly card: CardRecord }): number {
  return card.isCheckedUpdateTime === null ? Number.MAX_SAFE_INTEGER : -card.isCheckedUpdateTime;
}
