/*
 * Plays through the AI features in a browser page: sub-task suggestions, board generation and
 * voice input. Each test creates a fresh account with the experiments switched on, opens the
 * application for it, and has to answer the consent question before the feature works. The page is
 * driven by clicks and keys, while `account.device` talks to the service directly to seed data,
 * plant faults and read back what was stored. Waiting for a text or button is itself a check,
 * since the test times out if it never appears.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { button, expectBoard } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';
import type { TestAccount } from './TestAccount';
import { waitForFocus } from './userSteps';

stubMiddayTimeZone();

const experiments = ['AI_FEATURES', 'VELMO_FLOW_FEATURE'].map((name) => ({
  name,
  group: 'treatment',
  properties: { enabled: true },
}));

/**
 * Gets its count from the length of the JSON array that the service returns for a path, so 0 means
 * that no request was recorded there. The path goes into the query string unescaped and must not
 * contain `&` or `#`.
 */
async function countRequests({ service }: TestAccount, path: string): Promise<number> {
  const response = await fetch(`${service.origin}/__test/requests?path=${path}`);
  return ((await response.json()) as unknown[]).length;
}

const agree = (page: Page) => button(page, 'Agree').click();

test('suggests sub-tasks once the user has consented, and keeps going after an error', async () => {
  const account = await createTestAccount({ settings: { experiments } });
  const { device } = account;
  const categoryId = device.all('category')[0]?.id;
  await device.push({ task: [{ id: 'trip', title: 'Our trip', categoryId, status: 'UNCHECKED' }] });
  const { page } = await startApplication({ account });
  const path = '/me/ai/subtasks';
  const suggest = button(page.locator('.TasksRoutePane'), 'Suggest');

  await suggest.click();
  await button(page, 'Cancel').click();
  // The first dialog has to be gone before Suggest is clicked again. Otherwise the wait for
  // "Agree" could be met by the dialog that is still closing.
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await suggest.click();
  await button(page, 'Agree').waitFor();
  // Read while the second dialog is open, so it covers both the cancelled attempt and the one
  // still waiting for an answer.
  expect(await countRequests(account, path)).toBe(0);
  // Planted before the consent, because agreeing is what sends the request. With `times: 1` the
  // first request gets the 429 and "Try again" goes through.
  await device.post('/__test/faults', { path, times: 1, status: 429 });
  await agree(page);
  await page.getByText('Too many requests. Please try a bit later.').waitFor();

  await button(page, 'Try again').click();
  await button(page, 'Set a budget').click();
  await button(page, 'Add all').click();
  const readTitles = async () => {
    await device.pull();
    return device.all('task').map(({ title }) => title);
  };
  // The count covers the whole account, "Our trip" included, not just the added sub-tasks. Once it
  // is reached, a single read is enough for the title.
  await expect.poll(readTitles).toHaveLength(6);
  expect(await readTitles()).toContain('Set a budget');

  // No "Agree" follows this click: the consent given earlier must still hold.
  await suggest.click();
  await button(page, 'Pack the bags').waitFor();
});

test('creates a board from a description, which an error leaves in its field', async () => {
  const account = await createTestAccount({ settings: { experiments } });
  const { device } = account;
  await device.post('/me/spaces/create', { id: 'team', name: 'Team' });
  const { page } = await startApplication({ account });
  // Playwright refuses to click a locator that matches several elements, so `last()` settles which
  // button is meant.
  await button(page.getByRole('navigation'), 'Add new board').last().click();
  await page.locator('.DropdownMenuList').getByRole('button', { name: 'AI' }).click();
  await agree(page);

  // Keys go to whatever has the focus, so typing must not start before the text field has it.
  await waitForFocus(page, 'textarea');
  await page.keyboard.type('Something else');
  await page.keyboard.press('Enter');
  await page.getByText("Sorry, it seem we couldn't generate anything meaningful.").waitFor();
  // Continues at the end of the text that the error left behind, making "Something else: a party".
  // Had the field been cleared, just ": a party" would be sent.
  await page.keyboard.type(': a party');
  await page.keyboard.press('Enter');
  await button(page, 'Custom').click();
  await waitForFocus(page, 'textarea');
  await page.keyboard.type('Anna, Ben');
  await page.keyboard.press('Enter');
  // Two quick clicks must still create one board. A second one would show up in the list of names
  // below.
  await button(page, 'Create').dblclick();
  await expectBoard(page, { Anna: [], Ben: [] });
  await device.pull();
  expect(device.all('board').map(({ name }) => name)).toEqual(['Party']);
});

/** Replaces the microphone with a tone whose loudness `speak` sets. */
async function replaceMicrophone(page: Page) {
  // Runs inside the page, where the test's own variables don't exist. The replacement belongs to
  // the current document, so it has to follow `startApplication`, and a reload would undo it.
  await page.evaluate(() => {
    const context = new AudioContext();
    const gain = new GainNode(context, { gain: 0 });
    const oscillator = new OscillatorNode(context);
    const streams: MediaStream[] = [];
    oscillator.connect(gain);
    oscillator.start();
    // Hands out a new stream for each request, since a stopped track can't be started again. The
    // list keeps them all, so that their states can be read after the application has let go of
    // them.
    navigator.mediaDevices.getUserMedia = async () => {
      const output = context.createMediaStreamDestination();
      gain.connect(output);
      streams.push(output.stream);
      return output.stream;
    };
    Object.assign(window, { testGain: gain, testStreams: streams });
  });
  type TestWindow = { testGain: GainNode; testStreams: MediaStream[] };
  return {
    speak: (volume: number) =>
      page.evaluate((value) => {
        (window as unknown as TestWindow).testGain.gain.value = value;
      }, volume),
    readStates: () =>
      page.evaluate(() =>
        (window as unknown as TestWindow).testStreams.flatMap((stream) =>
          stream.getTracks().map(({ readyState }) => readyState),
        ),
      ),
  };
}

test('turns speech into tasks and frees the microphone at every end', async () => {
  const account = await createTestAccount({ settings: { experiments } });
  const { page } = await startApplication({ account });
  const microphone = await replaceMicrophone(page);
  const open = button(page, 'Velmo Voice Mode');
  const popup = page.getByRole('region', { name: 'Velmo Voice Mode' });

  await open.click();
  await button(page, 'Enable microphone').click();
  await button(page, 'Cancel').click();
  await button(page, 'Agree').waitFor({ state: 'detached' });
  // An empty list means that the microphone was not even requested before the consent, as a
  // request would have added a track.
  expect(await microphone.readStates()).toEqual([]);
  await button(page, 'Enable microphone').click();
  await agree(page);
  await popup.getByText('Start talking...').waitFor();
  await microphone.speak(0.5);
  await popup.getByText('Listening...').waitFor();
  // Silence comes after "Listening..." has appeared. Dropping the volume earlier could end the
  // tone before the popup has noticed it.
  await microphone.speak(0);
  await popup.getByText("Sample task (the local service can't recognise speech)").waitFor();
  await button(popup, 'Remove').click();
  await popup.getByRole('listitem').waitFor({ state: 'detached' });
  await page.keyboard.press('Escape');
  await popup.waitFor({ state: 'detached' });
  expect(await microphone.readStates()).toEqual(['ended']);

  await account.device.post('/__test/voice', {
    tasks: [{ title: 'Call Ben', dateTime: '2030-05-01T09:00' }],
  });
  await open.click();
  await popup.getByText('Start talking...').waitFor();
  await microphone.speak(0.5);
  await popup.getByText('Listening...').waitFor();
  await microphone.speak(0);
  await popup.getByText('Call Ben').waitFor();
  // Closing with a task still in the list opens a dialog that offers to add it. In the first round
  // the list was emptied before Escape, and the popup simply went away.
  await button(popup, 'Close').click();
  await button(page.getByRole('dialog'), 'Add tasks').click();
  await page.locator('.TaskItem__title', { hasText: 'Call Ben' }).waitFor();
  // One entry for each of the two sessions. A "live" in place of an "ended" would mean that a
  // microphone is still held.
  expect(await microphone.readStates()).toEqual(['ended', 'ended']);

  await page.evaluate(() => {
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('None', 'NotFoundError'));
  });
  await open.click();
  await page.getByText('no working microphone was found').waitFor();
  // A count of 0 would also hold before anything is rendered, so it is read after the expected
  // message has appeared.
  expect(await page.getByText('Microphone access is blocked').count()).toBe(0);
});
