/*
 * Checks what a user sees when a colleague closes the place they are working in. Ben acts only
 * through the device API, while Anna's side runs as a real page, so each of his calls hits her in
 * the middle of something: an open card, a half-typed task, an open board. The two boards are
 * needed because the first one is lost to her halfway through.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { readRefusals } from '../sync/readRefusals';
import { button, card, section } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import { waitForFocus } from './userSteps';

const toast = (page: Page, text: string) => page.getByRole('status').getByText(text);

test('whoever is typing when a colleague closes the place is told why, and gets the text back', async () => {
  const account = await createTestAccount();
  const anna = account.device;
  const ben = await TestDevice.signIn(account.service.origin, 'ben@example.com');
  await ben.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await ben.post('/me/spaces/members/add', {
    spaceId: 'team',
    members: [{ memberEmail: account.email, permission: 'MEMBER' }],
  });
  const member = { memberPuid: anna.userId, permission: 'MEMBER' };
  for (const name of ['Studio', 'Shop']) {
    const id = name.toLowerCase();
    await ben.post('/me/boards/create', { id, spaceId: 'team', name, members: [member] });
    await ben.push({
      section: [{ id: `${id}-open`, boardId: id, name: 'Open', position: '8000' }],
      card: [{ id: `${id}-glaze`, sectionId: `${id}-open`, name: 'Glaze', position: '8000' }],
    });
  }
  const { page } = await startApplication({ account });
  const openBoard = (name: string) => page.getByRole('navigation').getByRole('link', { name }).click();

  await openBoard('Studio');
  await card(page, 'Glaze').click();
  await page.locator('.CardEditPane').waitFor();
  // Sends the whole stored card again with one field changed, while the page has it open.
  await ben.push({ card: [{ ...ben.get('card', 'studio-glaze'), id: 'studio-glaze', status: 1 }] });
  await toast(page, 'The task Glaze was archived, moved or deleted').waitFor();

  await button(section(page, 'Open'), 'Add Task').click();
  await waitForFocus(page, '[contenteditable="true"]');
  await page.keyboard.type('Order clay');
  // Enter has not been pressed yet, so "Order clay" is still unsaved text when the access ends.
  await ben.post('/me/boards/members/remove', { boardId: 'studio', members: [member] });
  await toast(page, 'You no longer have access to Studio').waitFor();
  // The text is read through Anna's device and not from the page, which shows that it was kept
  // with her account.
  await expect
    .poll(() => readRefusals(anna))
    .toEqual([['What you added to Studio was not kept, because you can no longer open it', 'Order clay']]);

  await openBoard('Shop');
  await section(page, 'Open').waitFor();
  await ben.post('/me/boards/archive', { boardId: 'shop' });
  await toast(page, 'Shop was archived').waitFor();
});
