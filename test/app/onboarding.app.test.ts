/*
 * Leads new users through the questions of the first start, alone, with a team, and as a business.
 * Each test stops the application, at the end or in the middle, and starts it again with the same
 * data folder, to check that answers are kept and the user goes on where they left off. The two
 * team tests run their own service, and the first of them collects its mails so that an invited
 * member can sign up as well. Before typing, the steps wait for the focus or fill a field, as
 * keystrokes go to the focused element.
 */
import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import type { Mail } from '../../src/service/mail/Mailbox';
import { startService } from '../../src/service/startService';
import { button, card } from './boardSteps';
import { createDataFolder, startApplication } from './startApplication';
import { ADA, signUp, waitForFocus } from './userSteps';

const BEN = { name: 'Ben Okri', email: 'ben@example.com', password: 'secret-8' };

/**
 * Returns at once, with an empty array when there are no entries yet, so the caller polls.
 */
const readMyDay = (page: Page) => page.locator('.MyDayEntry').allInnerTexts();

test('a new user plans the first tasks, and finds them in My Day after a restart', async () => {
  const dataFolder = createDataFolder();
  const first = await startApplication({ dataFolder });
  const { page } = first;
  await signUp(page);
  await button(page, 'Just me').press('Enter');
  await waitForFocus(page, '[placeholder="Do the laundry"]');
  // No newline follows the second title, so pressing Continue has to keep a line that is still
  // being edited.
  await page.keyboard.type('Water the plants\nSweep the stairs');
  await button(page, 'Buy a present').click();
  // The second click must not plan the tasks again: the list below has to hold exactly three
  // entries.
  await button(page, 'Continue').dblclick();
  // An entry may show more than its title, so the patterns match a part of its text. The
  // suggestion's button is shorter than the title of the task it creates.
  const titles = [/Water the plants/, /Sweep the stairs/, /Buy a birthday present/].map((title) =>
    expect.stringMatching(title),
  );
  await expect.poll(() => readMyDay(page)).toEqual(titles);
  await first.stop();

  const second = await startApplication({ dataFolder });
  await second.page.getByText('Water the plants').first().waitFor();
  // Read just once, which is enough because the tasks are already visible by then.
  expect(await second.page.getByRole('heading', { name: 'Tell us how' }).count()).toBe(0);
});

test('a new user names a workspace and invites a member, and creates the first board after a restart, where the member starts', async () => {
  const mails: Mail[] = [];
  const service = await startService({ onMail: (mail) => mails.push(mail) });
  onTestFinished(() => service.close());
  // Both starts use these options, so the second finds the first one's data and service.
  const options = { dataFolder: createDataFolder(), environment: { VELMO_SERVICE_URL: service.origin } };
  const first = await startApplication(options);
  let { page } = first;
  await signUp(page, BEN);
  await button(page, 'With my team').click();
  await waitForFocus(page, '.NameWorkspaceTab input');
  await page.keyboard.type('Kiln & Daughters');
  await page.keyboard.press('Enter');
  for (const text of ['each team', 'templates', 'update their status', 'Get an overview']) {
    // Each screen has a Continue button, so waiting for the heading keeps a click from landing on
    // the previous screen.
    await page.getByRole('heading', { name: text }).waitFor();
    await button(page, 'Continue').click();
  }
  await waitForFocus(page, '.OnboardingAddTeammatesTab input');
  // An incomplete address must be refused when the user continues, and the screen stays open.
  await page.keyboard.type('ada@');
  await button(page, 'Continue').click();
  await page.getByRole('alert').getByText('Please enter a valid email').waitFor();
  // Filling also focuses the field, so the typing below goes there.
  await page.getByPlaceholder('Add emails').fill('');
  // The comma completes the address. It is written in capitals although Ada signs up with the
  // usual spelling, so the invitation must match regardless of case.
  await page.keyboard.type(`${ADA.email.toUpperCase()},`);
  await page.getByText('1 email detected').waitFor();
  await button(page, 'Continue').click();
  await page.getByRole('heading', { name: 'Choose a template to get started' }).waitFor();
  // Stops before a template is chosen, and the next start must return to this very choice.
  await first.stop();

  // The parentheses are needed, because a statement that begins with a brace is parsed as a block.
  ({ page } = await startApplication(options));
  await page.getByRole('heading', { name: 'Choose a template to get started' }).waitFor();
  await button(page, 'Create a blank board').click();
  await page.getByRole('heading', { name: 'My new board' }).waitFor();

  for (const text of ['Easily plan your day', 'Privately manage', 'Collaborate with your team']) {
    await page.getByText(text).waitFor();
    await page.keyboard.press('Enter');
  }
  await page.getByText('Add your first section').waitFor();
  await page.getByPlaceholder('Enter section title').fill('This week');
  await page.keyboard.press('Enter');
  await page.getByText('Add your first task to get started').waitFor();
  // The field for the first task takes the focus by itself once the section exists.
  await waitForFocus(page, '[contenteditable="true"]');
  await page.keyboard.type('Fire the first batch');
  await page.keyboard.press('Enter');
  await card(page, 'Fire the first batch').waitFor();
  await page.getByText('Add your first task to get started').waitFor({ state: 'detached' });

  // The invited member isn't asked for the name of a second workspace.
  const { page: invitedPage } = await startApplication({ environment: options.environment });
  // The newest mail is read when signUp asks for the code, not when this line runs.
  await signUp(invitedPage, ADA, async () => mails.at(-1)?.code ?? '');
  await button(invitedPage, 'With my team').click();
  // Seeing the card shows that the member joined the inviter's workspace and starts on its board.
  await card(invitedPage, 'Fire the first batch').waitFor();
});

test('a business that quits during its questions goes on in the same workspace, and gets suitable boards', async () => {
  // With this experiment, "With my team" leads to the question about the team's size. In the test
  // above, it leads to naming the workspace.
  const experience = { name: 'WEB_OB_AI_MAR_24', group: 'a', properties: { experience: 'ai_based_short' } };
  const service = await startService({ settings: { experiments: [experience] } });
  onTestFinished(() => service.close());
  const options = { dataFolder: createDataFolder(), environment: { VELMO_SERVICE_URL: service.origin } };
  const first = await startApplication(options);
  await signUp(first.page, BEN);
  await button(first.page, 'With my team').click();
  await first.page.getByRole('heading', { name: 'the size of your team' }).waitFor();
  await first.stop();

  const { page } = await startApplication(options);
  // The restarted application is still signed in and shows the question it was stopped at, so it
  // can be answered right away.
  await button(page, '2-10').press('Enter');
  await button(page, 'Continue').press('Enter');
  await waitForFocus(page, '[role="combobox"]');
  await page.keyboard.type('baker');
  // Typing narrows the choices, the arrow key moves to one and Enter picks it.
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  for (const title of ['How do you manage', 'Which boards', 'How would you like to organize']) {
    // Continue comes first here, since each title belongs to the screen that follows.
    await button(page, 'Continue').press('Enter');
    await page.getByRole('heading', { name: title }).waitFor();
  }
  await button(page, 'Continue').press('Enter');
  await waitForFocus(page, '.Invite input');
  await page.keyboard.type(`${ADA.email},`);
  await button(page, 'Continue').press('Enter');
  await page.getByRole('heading', { name: 'Menu and events' }).waitFor();
  await page.getByRole('link', { name: 'Shifts and staff' }).waitFor();
  // Quitting halfway must not leave a second workspace behind, so exactly one is expected.
  expect(await page.getByRole('region', { name: 'My Workspace' }).count()).toBe(1);
});
