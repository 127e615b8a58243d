import { clamp } from 'es-toolkit';
import { tableViewColumnHelpers } from '../../../../../model/cards/tableViewColumnHelpers';
import {
  TABLE_VIEW_CONFIG,
  type TableViewColumn,
  type TableViewSettings,
} from '../../../../../model/config/TABLE_VIEW_CONFIG';
import type { CustomFieldRecord } from '../../../../../model/records/CustomFieldRecord';

const { getKey, isCustomField, isSortable } = tableViewColumnHelpers;
const { columnProperties, customFieldMinWidth } = TABLE_VIEW_CONFIG;

export type FieldsById = Readonly<Record<string, Pick<CustomFieldRecord, 'type'>>>;

/** In pixels. */
function getMinWidth(column: TableViewColumn, fields: FieldsById): number {
  if (!isCustomField(column)) return columnProperties[column.name].minWidth;
  const field = fields[column.customFieldId];
  return field ? customFieldMinWidth[field.type] : 0;
}

/** Changes a column's width. A step that would make it narrower than its minimum is refused as a whole. */
export function resizeColumn(
  settings: TableViewSettings,
  fields: FieldsById,
  key: string,
  change: number,
): TableViewSettings {
  const columns = settings.columns.map((column) => {
    const width = column.width + change;
    const isRefused = getKey(column) !== key || (change < 0 && width < getMinWidth(column, fields));
    return isRefused ? column : { ...column, width };
  });
  return { ...settings, columns };
}

/** Moves a column to the place of another. Hidden columns keep their places between the others. */
export function moveColumn(settings: TableViewSettings, key: string, targetKey: string): TableViewSettings {
  const { columns } = settings;
  const moved = columns.find((column) => getKey(column) === key);
  const index = columns.findIndex((column) => getKey(column) === targetKey);
  const target = columns[index];
  if (!moved || !target || moved === target || !isSortable(moved) || !isSortable(target)) return settings;
  return { ...settings, columns: columns.filter((column) => column !== moved).toSpliced(index, 0, moved) };
}

/** Returns the key of the visible column that is `step` places after the given one. */
export function getNeighbourKey(
  { columns }: TableViewSettings,
  key: string,
  step: number,
): string | undefined {
  const keys = columns.filter(({ visible }) => visible).map(getKey);
  return keys[clamp(keys.indexOf(key) + step, 0, keys.length - 1)];
}
