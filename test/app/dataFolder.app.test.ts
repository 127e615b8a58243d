/*
 * Checks that the application still opens its window when files in its data folder are damaged,
 * and that its log explains what happened. One real run creates a data folder with a signed-in
 * user and a task, and the tests work on copies of it, so they don't influence one another. A
 * table links the start of each file name to the expected notice, and a second table groups the
 * files that share a launch. Both are compared with the real folder, so that a new kind of file
 * can't go untested unnoticed.
 */
import { cpSync, lstatSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { DisplaySettings } from '../../src/platform/chromium/DisplaySettings';
import { FILE_DAMAGES } from '../../src/service/testing/FILE_DAMAGES';
import { createTemporaryFolder, launchApplication, removeFolder } from './launchApplication';
import { waitUntilSaved } from './mirror';
import { createDataFolder, startApplication } from './startApplication';
import { createAccount, waitForSignedIn } from './userSteps';

/**
 * Serves twice: as the task that must reappear after recovery, and as the text to damage in files
 * without a marker of their own.
 */
const TITLE = 'Water the ferns';

interface DataFile {
  /** The start of the file's name. */
  readonly name: string;
  /** The text in which a bit is flipped. */
  readonly marker?: string;
  /** What the terminal must say. */
  readonly notice: RegExp;
  /** Files that are empty or hold nothing after a clean quit can only be damaged by overwriting them. */
  readonly isBlank?: boolean;
  /**
   * Set if losing the file also loses the sign-in, so that the sign-in form is expected instead of
   * the task.
   */
  readonly signsOut?: boolean;
}

/** Longer names come before the names that they start with. */
const FILES: readonly DataFile[] = [
  { name: 'service.db.backup-', notice: /backup .* is damaged.*a new backup is made/ },
  { name: 'service.db', notice: /service\.db is damaged and was renamed.*has been restored/ },
  { name: 'service.lock', isBlank: true, notice: /service\.lock was damaged and has been replaced/ },
  { name: 'records.db-wal', isBlank: true, notice: /records\.db-wal was damaged and has been reset/ },
  { name: 'records.db-shm', isBlank: true, notice: /records\.db-shm was damaged and has been reset/ },
  { name: 'records.db.sha256', notice: /local database is corrupt.*fetched from the service again/ },
  { name: 'records.db', notice: /local database is corrupt.*fetched from the service again/ },
  {
    name: 'velmo-small-store-new',
    marker: '["auth","',
    notice: /settings file is corrupt and was renamed/,
    signsOut: true,
  },
  {
    name: 'surroundings.json',
    marker: 'width',
    notice: /surroundings\.json was damaged and has been removed/,
  },
  { name: 'running.json', marker: 'serviceOrigin', notice: /running\.json was damaged and has been removed/ },
];

/** Files whose recovery is independent are damaged together, because each start of the application takes seconds. */
const DAMAGED_TOGETHER = [
  ['service.db', 'service.lock', 'records.db.sha256', 'surroundings.json'],
  ['service.db.backup-', 'records.db', 'running.json'],
  ['records.db-wal'],
  ['records.db-shm'],
  ['velmo-small-store-new'],
].map((names) => FILES.filter(({ name }) => names.includes(name)));

/**
 * Takes the first entry whose name starts the file's name. A backup's name also starts with
 * service.db, so it gets the right entry only because the backup's entry stands earlier in the
 * table.
 */
const findEntry = (fileName: string) => FILES.find(({ name }) => fileName.startsWith(name));

/**
 * Uses lstat, so a symbolic link is judged as a link and left out, even if its target doesn't
 * exist. With recursion the names are paths relative to the folder.
 */
const listFiles = (folder: string, recursive = false) =>
  readdirSync(folder, { recursive, encoding: 'utf8' }).filter((name) =>
    lstatSync(join(folder, name)).isFile(),
  );

/** The data folder of a user who has signed up, added a task and quit. */
let original: string;

beforeAll(async () => {
  original = createTemporaryFolder();
  const { page, stop } = await launchApplication({ dataFolder: original });
  const runFile = join(original, 'running.json');
  // Read while the application runs, because a normal quit removes the file. It is written back
  // after the quit.
  const run = readFileSync(runFile);
  try {
    await createAccount(page);
    await page.getByRole('link', { name: /^All my tasks/ }).click();
    const main = page.getByRole('main');
    await main.getByRole('button', { name: 'Add Task' }).click();
    // The keyboard types into whatever has the focus, so the text box must be there first. The
    // line break at the end of the text presses Enter.
    await main.getByRole('textbox', { name: 'Add Task' }).waitFor();
    await page.keyboard.type(`${TITLE}\n`);
    await page.locator('.TaskItem__title', { hasText: TITLE }).waitFor();
    await waitUntilSaved(page);
  } finally {
    // Stops the application even if a step above fails, so that it doesn't outlive the setup.
    await stop();
  }
  // Only a killed launch leaves this file behind.
  writeFileSync(runFile, run);
  // This file is written only for a display that differs from the headless one.
  DisplaySettings.create(join(original, 'surroundings.json')).update({ prefersDark: true });
}, 240_000);
afterAll(() => removeFolder(original));

function copyOriginal(): string {
  const folder = createDataFolder();
  // Keeps the targets of symbolic links as they are written. By default, cpSync would turn
  // relative ones into absolute paths.
  cpSync(original, folder, { recursive: true, verbatimSymlinks: true });
  return folder;
}

async function waitForTask(page: Page): Promise<void> {
  await waitForSignedIn(page);
  await page.getByText(TITLE).first().waitFor();
}

test('the tables of files are complete', () => {
  expect(listFiles(original).filter((name) => !findEntry(name))).toEqual([]);
  // A misspelled name in a group would silently match nothing, and an entry without a group would
  // not be tested. Comparing the sets reveals both.
  expect(new Set(DAMAGED_TOGETHER.flat())).toEqual(new Set(FILES));
});

test.each(
  DAMAGED_TOGETHER.flatMap((group) =>
    Object.entries(FILE_DAMAGES).flatMap(([how, damage]) => {
      // Blank files take part only in the overwriting. When cut in half, the first group therefore
      // runs without service.lock, and the group of records.db-wal is left with no files and
      // yields no test.
      const files = group.filter(({ isBlank }) => !isBlank || how === 'overwritten');
      const names = files.map(({ name }) => name).join(', ');
      // The outer brackets are needed because flatMap removes one level, which leaves one row of
      // arguments for each test.
      return files.length > 0 ? [[names, how, files, damage] as const] : [];
    }),
  ),
)('the window opens with damaged files: %s %s', async (_, __, files, damage) => {
  const dataFolder = copyOriginal();
  for (const file of files) {
    // Finds the real name where the table has only its beginning, as for backups. A blank file
    // that was removed on quit falls back to the name in the table and is created below.
    const name = listFiles(dataFolder).find((other) => findEntry(other) === file) ?? file.name;
    // The garbage collector decides whether SQLite removes its blank files on quit.
    if (file.isBlank) writeFileSync(join(dataFolder, name), '');
    damage(join(dataFolder, name), file.marker ?? TITLE);
  }

  const { page, readLog } = await startApplication({ dataFolder });

  if (files.some(({ signsOut }) => signsOut)) {
    await page.getByRole('textbox', { name: 'Enter your work email' }).waitFor();
  } else {
    await waitForTask(page);
  }
  // The window can be ready before the notice reaches the log, hence the polling.
  for (const { notice } of files) await expect.poll(readLog).toMatch(notice);
});

test('the terminal explains a sign-in that can no longer be decrypted', async () => {
  const environment = { VELMO_SECRET_KEY: 'another key' };
  const { page, readLog } = await startApplication({ dataFolder: copyOriginal(), environment });
  await page.getByRole('textbox', { name: 'Enter your work email' }).waitFor();
  expect(readLog()).toContain('The stored sign-in is damaged or was encrypted with another key');
});

test.each(['overwritten', 'cut in half'] as const)(
  "the window opens when all files of the browser's profile are %s",
  async (how) => {
    const dataFolder = copyOriginal();
    const profile = join(dataFolder, 'browser');
    // Reaches into subfolders as well. Files outside the profile stay intact, so the task must
    // still be there afterwards.
    for (const name of listFiles(profile, true)) FILE_DAMAGES[how](join(profile, name));

    const { page, readLog } = await startApplication({ dataFolder });

    await waitForTask(page);
    expect(readLog()).toContain('Preferences was damaged and has been replaced');
  },
);

test.skipIf(process.platform === 'win32')('other users can read none of the databases', () => {
  const names = listFiles(original).filter((name) => name.includes('.db'));
  // Without this check, an empty list of names would let the next one pass.
  expect(names).toEqual(expect.arrayContaining(['records.db', 'service.db']));
  // The mask keeps the permissions of the group and of others. A mode of 0o600 gives 0 and passes,
  // while 0o644 gives 0o044 and leaves the file's name in the list.
  expect(names.filter((name) => statSync(join(original, name)).mode & 0o077)).toEqual([]);
});
