/*
 * Hands the settings that the table's rows share down through a React context, so that the
 * components in between needn't pass them on. Components read them with useBoardTable, which
 * requires a provider above them.
 */
import { createContext, useContext } from 'react';
import type { TeamsTagRecord } from '../../../../model/records/TeamsTagRecord';
import type { DuplicateCard } from '../../../data/cards/useSyncDuplicateCard';
import type { SelectCard } from '../useSelectCard';
import type { TableColumns } from './columns/useTableColumns';

/** What all rows of the table have in common. */
export interface BoardTableSettings extends Pick<TableColumns, 'fields'> {
  readonly columns: TableColumns['storedColumns'];
  readonly boardId: string;
  readonly isEditable: boolean;
  readonly hasCheckboxes: boolean;
  /** All tags of the board, in display order. */
  readonly possibleTags: readonly TeamsTagRecord[];
  readonly selectCard: SelectCard;
  readonly moveToTop: (cardId: string) => void;
  readonly duplicateCard: DuplicateCard;
}

/**
 * Null marks a missing provider. useBoardTable turns it into an error, so its callers get a type
 * without null.
 */
export const BoardTableContext = createContext<BoardTableSettings | null>(null);

export function useBoardTable(): BoardTableSettings {
  const settings = useContext(BoardTableContext);
  if (!settings) throw new Error('useBoardTable(): there is no BoardTableView above this component');
  return settings;
}
