/*
 * Checks resizing and moving on one shared settings object, comparing the resulting width or the
 * order of the keys. Neither function may change its input, or later cases would start from
 * altered columns.
 */
import { expect, test } from 'vitest';
import { tableViewColumnHelpers } from '../../../../../model/cards/tableViewColumnHelpers';
import type { TableViewFixedColumnName } from '../../../../../model/config/TABLE_VIEW_CONFIG';
import { CustomFieldType } from '../../../../../model/enums/CustomFieldType';
import { moveColumn, resizeColumn } from './tableColumns';

const FIELDS = { size: { type: CustomFieldType.Number } };
const fixed = (name: TableViewFixedColumnName, width = 100, visible = true) => ({ name, width, visible });
/**
 * The hidden dueDate column shows that moves count hidden columns too.
 */
const SETTINGS = {
  columns: [
    fixed('title', 344),
    fixed('assignees'),
    fixed('dueDate', 100, false),
    fixed('tags', 70),
    { customFieldId: 'size', width: 84, visible: true },
  ],
};

test.each([
  ['tags', -6, 70], // refused as a whole, and not limited to 66
  ['tags', -4, 66],
  ['size', -5, 84],
  ['size', -4, 80],
  ['title', 200, 544],
])('%s changed by %i pixels is %i pixels wide', (key, change, width) => {
  const { columns } = resizeColumn(SETTINGS, FIELDS, key, change);
  const changed = columns.find((column) => tableViewColumnHelpers.getKey(column) === key);
  expect(changed?.width).toBe(width);
});

// The moved column takes the target's old index. Moving right, assignees lands at index 3, after
// tags; moving left, size lands at index 1, before assignees. A fixed title or an unknown target
// changes nothing.
test.each([
  ['size', 'assignees', 'title size assignees dueDate tags'],
  ['assignees', 'tags', 'title dueDate tags assignees size'],
  ['tags', 'title', 'title assignees dueDate tags size'],
  ['tags', 'deleted', 'title assignees dueDate tags size'],
])('%s dropped on %s gives %s', (key, targetKey, expected) => {
  const { columns } = moveColumn(SETTINGS, key, targetKey);
  expect(columns.map(tableViewColumnHelpers.getKey).join(' ')).toBe(expected);
});
