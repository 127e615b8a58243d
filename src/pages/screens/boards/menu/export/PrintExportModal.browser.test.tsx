import { range } from 'es-toolkit';
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { button } from '../../../../../../test/pages/button';
import { createTeamRecords } from '../../../../../../test/pages/createTeamRecords';
import { findPrintedPage } from '../../../../../../test/pages/findPrintedPage';
import {
  chooseMoreOption,
  clickMenuItem,
  renderWithService,
} from '../../../../../../test/pages/renderWithService';
import { createI18nFormats } from '../../../../../i18n/formatting/createI18nFormats';
import { englishLocaleData } from '../../../../../i18n/locale/englishLocaleData';
import { BoardPrintDocument, renderToStaticMarkup } from './BoardPrintDocument';

const cards = [
  { id: 'Glaze', owners: ['bob'] },
  { id: 'Fire <b>', sectionId: 'doing' },
  { id: 'Sweep', sectionId: 'doing', isChecked: true },
];
const FORMATS = ['CSV', 'Excel', 'Kanban View Print', 'Table View Print'];
const dialog = page.getByRole('dialog');

test('a board is exported and printed as chosen, by default with its filter', async () => {
  const download = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue();
  const createUrl = vi.spyOn(URL, 'createObjectURL');
  await renderWithService(createTeamRecords({ cards }), 'Plan');
  await button('Filter').click();
  await button('Assignees').click();
  await clickMenuItem('Bob');
  await chooseMoreOption('Print & Export');
  await expect.element(dialog.getByText('1 tasks currently visible')).toBeVisible();
  await button('CSV').click();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(download.mock.contexts).toMatchObject([{ download: 'Plan.csv' }]);
  const csv = createUrl.mock.lastCall?.[0] as Blob;
  expect((await csv.text()).split('\r\n').slice(1)).toEqual(['To do,Glaze,,No,,,Bob,']);

  await chooseMoreOption('Print & Export');
  await dialog.getByRole('radio', { name: 'Only active tasks' }).click();
  await button('Kanban View Print').click();
  await expect.element(dialog).not.toBeInTheDocument();
  const { title, body } = await findPrintedPage();
  expect(title).toBe('Plan');
  expect([...body.querySelectorAll('h2, h3')].map(({ textContent }) => textContent)).toEqual([
    'To do',
    'Glaze',
    'Doing',
    'Fire <b>',
  ]);
});

test('a printed table of many columns fits on the page', () => {
  const titles = range(24).map((index) => `Field ${index}`);
  const cells = titles.map(() => ({ text: '12.31.2026 10:00AM' }));
  const rows = [{ cardId: 'glaze', isChecked: false, cells }];
  const table = { columnTitles: titles, sections: [{ id: 'todo', name: 'To do', rows }] };
  const formats = createI18nFormats(englishLocaleData);
  const paper = document.createElement('div');
  paper.style.width = '25.9cm';
  paper.innerHTML = renderToStaticMarkup(
    <BoardPrintDocument name="Plan" membersCount={1} table={table} layout="table" formats={formats} />,
  );
  document.body.append(paper);
  expect(paper.scrollWidth).toBe(paper.clientWidth);
  paper.remove();
});

test('a board without cards has nothing to export', async () => {
  await renderWithService(createTeamRecords(), 'Plan');
  await chooseMoreOption('Print & Export');
  for (const name of FORMATS) await expect.element(button(name)).toBeDisabled();
});
