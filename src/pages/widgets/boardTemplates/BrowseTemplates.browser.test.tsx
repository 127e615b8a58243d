import '../../kit/tokens.css';
import '../../kit/base.css';
import { cleanup, render, screen } from '@testing-library/react';
import axe from 'axe-core';
import { range } from 'es-toolkit';
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { BrowseTemplates } from './BrowseTemplates';
import { BrowseTemplatesModalContent } from './BrowseTemplatesModalContent';

afterEach(cleanup);

/** Enough cards for the list to be virtualised. The first template is listed under both tags. */
const TEMPLATES = range(60).map((index) => ({
  id: `${index}`,
  tags: index === 0 ? ['POPULAR', 'MORE'] : ['MORE'],
  localizedData: { en: { title: `Plan ${index}`, templateDataKey: `${index}` } },
}));
const TAGS = ['POPULAR', 'MORE'].map((id) => ({ id, localizedData: { en: { title: id } } }));

async function renderBrowser() {
  await page.viewport(1024, 600);
  const ignore = () => {};
  const { container } = render(
    <I18nProvider {...englishLocaleData}>
      <BrowseTemplatesModalContent>
        <BrowseTemplates
          templates={TEMPLATES}
          tags={TAGS}
          analyticsSource="new_board"
          refetch={ignore}
          onSelectTemplate={ignore}
          onCreateBlankTemplateClick={ignore}
        />
      </BrowseTemplatesModalContent>
    </I18nProvider>,
  );
  await screen.findAllByRole('article');
  return { container, list: container.querySelector('.BrowseTemplates__cards') as HTMLElement };
}

const readCurrentRow = () => screen.getByRole('button', { current: true }).textContent;

test('the side list follows the scrolling cards, and a row scrolls to its own card', async () => {
  const { list } = await renderBrowser();
  expect(screen.getAllByRole('article').length).toBeLessThan(20);
  const rowHeight = list.scrollHeight / (TEMPLATES.length + 1);

  // A group opens by itself when the card in view is one of its hidden rows.
  list.scrollTop = 31.4 * rowHeight;
  await expect.poll(readCurrentRow).toBe('Plan 30');
  expect(screen.queryByRole('button', { name: /more$/ })).toBeNull();

  await userEvent.click(screen.getByRole('button', { name: 'Plan 59' }));
  await expect.element(page.getByRole('article', { name: 'Plan 59' })).toBeInViewport();
  expect(readCurrentRow()).toBe('Plan 59');

  await userEvent.click(screen.getAllByRole('button', { name: 'Plan 0' })[1] as HTMLElement);
  expect(list.scrollTop).toBe(rowHeight);
  await screen.findByRole('button', { name: '+57 more' });

  await userEvent.fill(screen.getByRole('textbox'), 'plan 1');
  expect(list.scrollTop).toBe(0);
});

test('the template browser has no accessibility violations', async () => {
  const { violations } = await axe.run((await renderBrowser()).container);
  expect(violations.map(({ id, nodes }) => [id, nodes[0]?.html])).toEqual([]);
});
