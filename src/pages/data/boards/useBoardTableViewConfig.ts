/*
 * Derives a board's table columns from its stored settings and its current custom fields, and
 * writes changed settings back as a board edit. The merge happens on reading, so an added or
 * deleted field alters the result at once, while the stored settings change when the returned
 * setter is called.
 */
import { useAtomValue } from 'jotai';
import { useCallback, useMemo } from 'react';
import { tableViewColumnHelpers } from '../../../model/cards/tableViewColumnHelpers';
import { TABLE_VIEW_CONFIG, type TableViewSettings } from '../../../model/config/TABLE_VIEW_CONFIG';
import type { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import { customFieldSelectors } from '../customFields/customFieldSelectors';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';
import { useSyncUpdateBoards } from './useSyncUpdateBoards';

const { defaultColumnSettings, minTitleWidth, customFieldMinWidth } = TABLE_VIEW_CONFIG;
const { isCustomField } = tableViewColumnHelpers;

/** Drops the columns of custom fields that no longer exist and appends a column for each new field. */
export function resolveTableViewConfig(
  stored: TableViewSettings | null | undefined,
  fields: readonly Pick<CustomFieldRecord, 'id' | 'type'>[],
): TableViewSettings {
  // A narrow first column discards the stored settings as a whole, including the widths of the
  // other columns. Null settings and an empty column list count as width 0.
  const config = stored && (stored.columns[0]?.width ?? 0) >= minTitleWidth ? stored : defaultColumnSettings;
  const fieldIds = new Set(fields.map(({ id }) => id));
  // Hidden columns count as known too. Otherwise a hidden field would be appended a second time as
  // a visible column.
  const knownIds = new Set(config.columns.filter(isCustomField).map(({ customFieldId }) => customFieldId));
  const kept = config.columns.filter(
    (column) => !isCustomField(column) || fieldIds.has(column.customFieldId),
  );
  const added = fields
    .filter(({ id }) => !knownIds.has(id))
    .map(({ id, type }) => ({ customFieldId: id, visible: true, width: customFieldMinWidth[type] }));
  return { ...config, columns: [...kept, ...added] };
}

export function useBoardTableViewConfig(
  boardId: string | null,
): [TableViewSettings, (config: TableViewSettings) => void] {
  const board = useSyncQueryModelById('board', boardId);
  const { list: fields } = useAtomValue(customFieldSelectors.byBoardId(boardId));
  const updateBoards = useSyncUpdateBoards();
  // The setter depends on the ID alone, so it keeps its identity when the board's record changes.
  const id = board?.id;
  const stored = board?.tableViewConfig;
  return [
    useMemo(() => resolveTableViewConfig(stored, fields), [stored, fields]),
    useCallback(
      (value) => {
        if (id) updateBoards([{ id, key: 'tableViewConfig', value }]);
      },
      [id, updateBoards],
    ),
  ];
}
