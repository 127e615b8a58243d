import { inflateRawSync } from 'node:zlib';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createI18nFormats } from '../../../../i18n/formatting/createI18nFormats';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import { BoardPermissionLevel } from '../../../../model/enums/BoardPermissionLevel';
import { CardStatus } from '../../../../model/enums/CardStatus';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { BoardRecord } from '../../../../model/records/BoardRecord';
import { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import type { SyncStoreSnapshot } from '../../../../model/store/SyncStoreSnapshot';
import { createTestStore } from '../../store/testStore';
import { createBoardTable } from './createBoardTable';
import { createCsvFile } from './createCsvFile';
import { createCustomFieldCell } from './createCustomFieldCell';
import { createExcelFile } from './createExcelFile';
import { createDateCell } from './ExportCell';

const formats = createI18nFormats(englishLocaleData);

/** The day as Excel stores it: the number of days since 1899-12-30. */
const MARCH_30 = 46_111;

beforeEach(() => vi.stubEnv('TZ', 'Europe/Berlin'));
afterEach(() => void vi.unstubAllEnvs());

const board = BoardRecord.create({
  id: 'plan',
  name: 'Plan',
  members: {
    ada: {
      publicUserId: 'ada',
      name: 'Ada',
      email: 'ada@example.com',
      permissionLevel: BoardPermissionLevel.ADMIN,
    },
  },
});

function createTable(withChecklists = false) {
  const store = createTestStore({
    section: [
      { id: 'todo', name: 'To do', boardId: 'plan' },
      { id: 'done', name: '完了', boardId: 'plan' },
    ],
    tag: [{ id: 'red', name: 'red', boardId: 'plan' }],
    card: [
      { id: 'b', sectionId: 'done', position: '2000', name: 'Чай, "зелёный"', note: 'a\nb', isChecked: true },
      { id: 'a', sectionId: 'todo', position: '2000', name: '=1+1', owners: ['ada', 'gone'], tags: ['red'] },
      { id: 'c', sectionId: 'done', position: '1000', name: '<b> & c', note: '=x\ny', dueDate: '2026-03-29' },
      { id: 'd', sectionId: 'todo', position: '1000', name: 'Archived', status: CardStatus.ARCHIVED },
      { id: 'e', sectionId: 'todo', position: '3000', name: '+47 22 12 34 56', dueDate: '2026-03-29T23:30Z' },
    ],
    customField: [{ id: 'pieces', boardId: 'plan', name: 'Pieces', type: CustomFieldType.Number }],
    customFieldValue: [{ id: 'v', cardId: 'c', customFieldId: 'pieces', value: { number: -2.5 } }],
    cardChecklist: [{ id: 'list', cardId: 'c', name: 'Steps' }],
    checklistItem: [{ id: 'item', checklistId: 'list', name: 'Throw' }],
  }) as unknown as SyncStoreSnapshot;
  const sections = ['todo', 'done'].flatMap((id) => store.section.get(id) ?? []);
  return createBoardTable({ store, board, choice: { sections }, formats, withChecklists });
}

/** Returns the text of each file of a zip archive. */
function unzip(archive: Buffer): Map<string, string> {
  const files = new Map<string, string>();
  const end = archive.lastIndexOf('PK\x05\x06');
  let entry = archive.readUInt32LE(end + 16);
  for (let count = archive.readUInt16LE(end + 10); count > 0; count--) {
    const [method, size] = [archive.readUInt16LE(entry + 10), archive.readUInt32LE(entry + 20)];
    const nameLength = archive.readUInt16LE(entry + 28);
    const local = archive.readUInt32LE(entry + 42);
    const start = local + 30 + archive.readUInt16LE(local + 26) + archive.readUInt16LE(local + 28);
    const content = archive.subarray(start, start + size);
    files.set(
      archive.toString('utf8', entry + 46, entry + 46 + nameLength),
      (method === 0 ? content : inflateRawSync(content)).toString('utf8'),
    );
    entry += 46 + nameLength + archive.readUInt16LE(entry + 30) + archive.readUInt16LE(entry + 32);
  }
  return files;
}

/** Returns the values of each row of the workbook's sheet. Dates are serial numbers, as Excel stores them. */
async function readSheet(file: Blob): Promise<unknown[][]> {
  const files = unzip(Buffer.from(await file.arrayBuffer()));
  const entities: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"' };
  const texts = [...(files.get('xl/sharedStrings.xml') ?? '').matchAll(/<t[^>]*>([^<]*)<\/t>/g)].map(
    ([, text = '']) => text.replace(/&(\w+);/g, (_, name) => entities[name] ?? '?'),
  );
  const sheet = files.get('xl/worksheets/sheet1.xml') ?? '';
  // A formula would be in an <f> element.
  expect(sheet).not.toContain('<f');
  return [...sheet.matchAll(/<row .*?<\/row>/g)].map(([row]) =>
    [...row.matchAll(/<c r="[A-Z]+\d+"([^>]*)><v>([^<]*)<\/v>/g)].map(([, type = '', value]) =>
      type.includes('t="s"') ? texts[Number(value)] : Number(value),
    ),
  );
}

test('a CSV file keeps every text intact, and marks texts that would be run as formulas', async () => {
  const file = createCsvFile(createTable());
  expect([...new Uint8Array(await file.arrayBuffer())].slice(0, 3)).toEqual([0xef, 0xbb, 0xbf]);
  expect((await file.text()).split('\r\n')).toEqual([
    'Section,Title,Note,Completed,Start date,Due date,Assignees,Tags,Pieces',
    `To do,"'=1+1",,No,,,Ada,red,`,
    'To do,+47 22 12 34 56,,No,,2026-03-30 01:30,,,',
    `完了,<b> & c,"'=x\ny",No,,2026-03-29,,,-2.5`,
    '完了,"Чай, ""зелёный""","a\nb",Yes,,,,,',
  ]);
});

test('an Excel file has the same texts, real numbers and dates, and the checklists', async () => {
  const rows = await readSheet(await createExcelFile(createTable(true), false));
  expect(rows.slice(1)).toEqual([
    ['To do', '=1+1', 'No', 'Ada', 'red'],
    ['To do', '+47 22 12 34 56', 'No', MARCH_30 + 1.5 / 24],
    ['完了', '<b> & c', '=x\ny', 'No', MARCH_30 - 1, -2.5, 'Steps', 'Throw'],
    ['完了', 'Чай, "зелёный"', 'a\nb', 'Yes'],
  ]);
});

// In Santiago, the clock skips midnight on this day.
test.each(['America/Santiago', 'Pacific/Kiritimati', 'Pacific/Pago_Pago', 'UTC'])(
  'in %s, a date stays on its day',
  async (zone) => {
    vi.stubEnv('TZ', zone);
    const cell = createDateCell('2026-09-06');
    expect(cell.text).toBe('2026-09-06');
    const rows = [{ cardId: 'a', isChecked: false, cells: [cell] }];
    const table = { columnTitles: ['Due date'], sections: [{ id: 'todo', name: 'To do', rows }] };
    expect(await readSheet(await createExcelFile(table, false))).toEqual([['Due date'], [46_271]]);
  },
);

const { Currency, Date: DateField, Dropdown, Duration, Link, Location, Phone, Progress } = CustomFieldType;

test.each([
  [Currency, { currency: 'EUR', amount: 96.5 }, '96.5 EUR', 96.5],
  [Progress, { progress: 45 }, '45%', 0.45],
  [Duration, { amount: 2, unit: 'hours' }, '2 hours', undefined],
  [Duration, { amount: 1, unit: 'fortnights' }, '1', undefined],
  [Dropdown, { dropdownOption: 'm' }, 'Medium', undefined],
  [Dropdown, { dropdownOption: 'deleted' }, '', undefined],
  [Link, { displayName: 'Kiln', url: 'https://kiln.example' }, 'Kiln (https://kiln.example)', undefined],
  [Location, { displayName: 'Oslo', locationId: '7' }, 'Oslo', undefined],
  [Phone, { phone: '+4722123456' }, '+47 22 12 34 56', undefined],
  [Phone, { phone: '+4712' }, '+4712', undefined],
  [DateField, { date: 'soon' }, 'soon', undefined],
  [CustomFieldType.Number, null, '', undefined],
])('a %s field with %j is exported as "%s"', (type, value, text, number) => {
  const properties = { dropdownOptions: [{ id: 'm', name: 'Medium', color: '' }] };
  const cell = createCustomFieldCell(
    CustomFieldRecord.create({ id: 'field', type, properties }),
    value,
    formats,
  );
  expect([cell.text, cell.number]).toEqual([text, number]);
});
