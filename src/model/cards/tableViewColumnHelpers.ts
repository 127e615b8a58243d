/*
 * Answers questions about a table column, whether fixed or a custom field. The other helpers first
 * ask `isCustomField`, because the two kinds are identified and configured differently.
 */
import { TABLE_VIEW_CONFIG, type TableViewColumn } from '../config/TABLE_VIEW_CONFIG';

type CustomFieldColumn = Extract<TableViewColumn, { readonly customFieldId: string }>;

function isCustomField(column: TableViewColumn): column is CustomFieldColumn {
  return 'customFieldId' in column;
}

/** Identifies the column when it is moved, hidden, shown or resized. */
function getKey(column: TableViewColumn): string {
  return isCustomField(column) ? column.customFieldId : column.name;
}

function isSortable(column: TableViewColumn): boolean {
  // The custom field test must come first: such a column has no `name` to look up in
  // `columnProperties`.
  return isCustomField(column) || TABLE_VIEW_CONFIG.columnProperties[column.name].sortable;
}

function isHideable(column: TableViewColumn): boolean {
  return isCustomField(column) || TABLE_VIEW_CONFIG.columnProperties[column.name].hideable;
}

export const tableViewColumnHelpers = { isCustomField, getKey, isSortable, isHideable };
