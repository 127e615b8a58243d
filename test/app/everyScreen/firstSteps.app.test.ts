/*
 * Leads a new user from sign-up to the choice of a template and inspects each step before the
 * action that leaves it. The steps depend on each other, so one that doesn't appear ends the test
 * with a timeout, while other problems are collected until the end.
 */
import { expect, test } from 'vitest';
import { button } from '../boardSteps';
import { startApplication } from '../startApplication';
import { stubMiddayTimeZone } from '../stubMiddayTimeZone';
import { signUp } from '../userSteps';
import { ScreenInspector } from './ScreenInspector';

stubMiddayTimeZone();

test('the first steps of a new user work in both themes', async () => {
  const { page } = await startApplication();
  await page.getByRole('textbox').waitFor();
  // The inspector loads axe into the current document, so the page must already be there.
  const inspector = await ScreenInspector.create(page);
  await inspector.inspect('sign-up', page.getByRole('textbox'));
  await signUp(page);
  await inspector.inspect('purpose', button(page, 'Just me'));
  await button(page, 'With my team').click();
  await page.locator('.NameWorkspaceTab input').fill('Kiln');
  await inspector.inspect('workspace', page.locator('.NameWorkspaceTab'));
  await page.keyboard.press('Enter');
  // Each text is only part of a heading, which is enough because names match by substring.
  for (const text of ['each team', 'templates', 'update their status', 'Get an overview']) {
    await inspector.inspect(text, page.getByRole('heading', { name: text }));
    await button(page, 'Continue').click();
  }
  await inspector.inspect('teammates', page.locator('.OnboardingAddTeammatesTab input'));
  await button(page, 'Skip').click();
  await inspector.inspect('templates', page.getByRole('heading', { name: 'Choose a template' }));
  expect(inspector.problems).toEqual([]);
});
