import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { button } from '../../../../../../test/pages/button';
import { createTeamRecords } from '../../../../../../test/pages/createTeamRecords';
import {
  chooseMoreOption,
  clickMenuItem,
  renderWithService,
} from '../../../../../../test/pages/renderWithService';
import { downloadFile } from '../../../../kit/utils/downloadFile';
import { printHtml } from '../../../../kit/utils/printHtml';

vi.mock('../../../../kit/utils/downloadFile', () => ({ downloadFile: vi.fn() }));
vi.mock('../../../../kit/utils/printHtml', () => ({ printHtml: vi.fn() }));

const cards = [
  { id: 'Glaze', owners: ['bob'] },
  { id: 'Fire <b>', sectionId: 'doing' },
  { id: 'Sweep', sectionId: 'doing', isChecked: true },
];
const FORMATS = ['CSV', 'Excel', 'Kanban View Print', 'Table View Print'];
const dialog = page.getByRole('dialog');

test('a board is exported and printed as chosen, by default with its filter', async () => {
  await renderWithService(createTeamRecords({ cards }), 'Plan');
  await button('Filter').click();
  await button('Assignees').click();
  await clickMenuItem('Bob');
  await chooseMoreOption('Print & Export');
  await expect.element(dialog.getByText('1 tasks currently visible')).toBeVisible();
  await button('CSV').click();
  await expect.element(dialog).not.toBeInTheDocument();
  const [csv, csvName] = vi.mocked(downloadFile).mock.lastCall ?? [];
  expect(csvName).toBe('Plan.csv');
  expect((await csv?.text())?.split('\r\n').slice(1)).toEqual(['To do,Glaze,,No,,,Bob,']);

  await chooseMoreOption('Print & Export');
  await dialog.getByRole('radio', { name: 'Only active tasks' }).click();
  await button('Kanban View Print').click();
  await expect.element(dialog).not.toBeInTheDocument();
  const [markup = '', title] = vi.mocked(printHtml).mock.lastCall ?? [];
  expect(title).toBe('Plan');
  const { body } = new DOMParser().parseFromString(markup, 'text/html');
  expect([...body.querySelectorAll('h2, h3')].map(({ textContent }) => textContent)).toEqual([
    'To do',
    'Glaze',
    'Doing',
    'Fire <b>',
  ]);
});

test('a board without cards has nothing to export', async () => {
  await renderWithService(createTeamRecords(), 'Plan');
  await chooseMoreOption('Print & Export');
  for (const name of FORMATS) await expect.element(button(name)).toBeDisabled();
});
