/*
 * Checks how stored table columns are reconciled with a board's custom fields. One test body runs
 * over a table of stored columns and expected results, and `phone` is the sole existing field in
 * every case.
 */
import { expect, test } from 'vitest';
import { DEFAULT_TABLE_VIEW_SETTINGS } from '../../../model/config/TABLE_VIEW_CONFIG';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import { resolveTableViewConfig } from './useBoardTableViewConfig';

const title = (width: number) => ({ name: 'title', visible: true, width }) as const;
const field = (customFieldId: string, width: number, visible = true) => ({ customFieldId, visible, width });
/**
 * The defaults contain no custom field, so the phone column is appended to them with 133, the
 * minimum width for its type.
 */
const DEFAULTS_WITH_PHONE = [...DEFAULT_TABLE_VIEW_SETTINGS.columns, field('phone', 133)];

test.each([
  ['missing settings', null, DEFAULTS_WITH_PHONE],
  ['a title column that is too narrow', [title(300), field('phone', 500)], DEFAULTS_WITH_PHONE],
  ['a deleted and a new field', [title(400), field('gone', 90)], [title(400), field('phone', 133)]],
  ['a hidden field', [title(344), field('phone', 200, false)], [title(344), field('phone', 200, false)]],
])('resolves the columns for %s', (_, columns, expected) => {
  const config = resolveTableViewConfig(columns && { columns }, [
    { id: 'phone', type: CustomFieldType.Phone },
  ]);
  expect(config.columns).toEqual(expected);
});
