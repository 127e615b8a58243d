import { useAtomValue } from 'jotai';
import { useMemo, useRef, useState } from 'react';
import { tableViewColumnHelpers } from '../../../../../model/cards/tableViewColumnHelpers';
import type { TableViewSettings } from '../../../../../model/config/TABLE_VIEW_CONFIG';
import { useBoardTableViewConfig } from '../../../../data/boards/useBoardTableViewConfig';
import { customFieldSelectors } from '../../../../data/customFields/customFieldSelectors';
import { useStableCallback } from '../../../../kit/hooks/useStableCallback';
import { getNeighbourKey, moveColumn, resizeColumn } from './tableColumns';

/** The empty space after the last column, in pixels. The header's button for adding a field lies there. */
const END_WIDTH = 52;

/** The board's columns, and the functions that change them. */
export function useTableColumns(boardId: string) {
  const [stored, store] = useBoardTableViewConfig(boardId);
  const { dictionary: fields } = useAtomValue(customFieldSelectors.byBoardId(boardId));
  /** The columns while one of them is being resized. They are stored once, at the end. */
  const [draft, setDraft] = useState<TableViewSettings | null>(null);
  /** The same as `draft`, but up to date even between two renders. */
  const latestDraft = useRef<TableViewSettings | null>(null);
  const settings = draft ?? stored;

  /** Returns whether the column has moved. */
  const move = useStableCallback((key: string, targetKey: string): boolean => {
    const moved = moveColumn(stored, key, targetKey);
    if (moved === stored) return false;
    store(moved);
    return true;
  });
  const cancelResize = useStableCallback(() => {
    latestDraft.current = null;
    setDraft(null);
  });
  return {
    columns: useMemo(() => settings.columns.filter(({ visible }) => visible), [settings]),
    /** Like `columns`, but without a change in progress, which would render every row on each step. */
    storedColumns: useMemo(() => stored.columns.filter(({ visible }) => visible), [stored]),
    fields,
    /** In pixels. */
    width: settings.columns.reduce((sum, { visible, width }) => sum + (visible ? width : 0), END_WIDTH),
    move,
    moveByStep: useStableCallback((key: string, step: number) => {
      const targetKey = getNeighbourKey(stored, key, step);
      return targetKey !== undefined && move(key, targetKey);
    }),
    resize: useStableCallback((key: string, change: number) => {
      latestDraft.current = resizeColumn(latestDraft.current ?? stored, fields, key, change);
      setDraft(latestDraft.current);
    }),
    endResize: useStableCallback(() => {
      const resized = latestDraft.current;
      cancelResize();
      if (resized) store(resized);
    }),
    cancelResize,
  };
}

export type TableColumns = ReturnType<typeof useTableColumns>;

/** The style property that holds the width of a column. Resizing then changes one element, and not each cell. */
export const getWidthProperty = (key: string) => `--BoardTable-column-${key}`;

export function getWidthStyles({ columns, width }: Pick<TableColumns, 'columns' | 'width'>) {
  const widths = columns.map((column) => [
    getWidthProperty(tableViewColumnHelpers.getKey(column)),
    `${column.width}px`,
  ]);
  return { ...Object.fromEntries(widths), '--BoardTable-width': `${width}px` };
}
