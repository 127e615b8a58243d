import type { Locator, Page } from 'playwright';
import { expect } from 'vitest';

export const button = (scope: Page | Locator, name: string) =>
  scope.getByRole('button', { name, exact: true });
export const section = (page: Page, name: string) =>
  page.getByRole('main').getByRole('region', { name, exact: true });
export const card = (page: Page, name: string) => button(page.getByRole('main').getByRole('region'), name);

/** Waits until the board shows these sections and cards, in this order. */
export async function expectBoard(page: Page, sections: Record<string, string[]>): Promise<void> {
  const read = () =>
    page
      .locator('.Section:not(.ColumnFrame--isDragOverlay)')
      .evaluateAll((columns) =>
        columns.map((column) => [
          column.getAttribute('aria-label'),
          [...column.querySelectorAll('.CardTileTitle')].map((title) => title.textContent),
        ]),
      );
  await expect.poll(read).toEqual(Object.entries(sections));
}

/** Opens the board's "More options" menu and clicks one of its items. */
export async function chooseInBoardMenu(page: Page, item: string): Promise<void> {
  await button(page.getByRole('main'), 'More options').first().click();
  await button(page, item).click();
}
