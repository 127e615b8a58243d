/*
 * Checks downloads from the click on a link to the file on disk. Most tests open a page in a test
 * shell, click a link there, wait for the `end` event and then compare the event with the content
 * of a temporary folder. The event comes after the file has been moved to its final name or the
 * attempt has failed, so the folder can be read right after it. The last test needs no browser and
 * only looks up the folder.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import type { EndedDownload } from '../DesktopShell';
import { findDownloadsFolder } from './ChromiumDownloads';
import { createTestShell } from './testShell';

let folder: string;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'velmo-downloads-'));
  return () => rmSync(folder, { recursive: true, force: true });
});

test('saves a download without replacing a file of the same name, and says where it is', async () => {
  const downloadsFolder = join(folder, 'Downloads');
  mkdirSync(downloadsFolder);
  writeFileSync(join(downloadsFolder, 'plan.txt'), 'old');
  const { shell, open, evaluate, end } = createTestShell({ downloadsFolder });
  onTestFinished(end);
  const ended: EndedDownload[] = [];
  shell.downloads.on('end', (download) => ended.push(download));
  const window = await open('<a id="link" download="plan.txt">Save</a>');
  // The name without a number is taken by the old file. The first download to claim a name
  // therefore gets (1), and the other finds both taken and gets (2). They can overlap, so the
  // names are sorted before they are compared.
  for (const text of ['new', 'newer']) {
    await evaluate(window, `link.href = URL.createObjectURL(new Blob(['${text}'])); link.click()`);
  }
  const names = ['plan (1).txt', 'plan (2).txt'];
  await expect.poll(() => ended.map(({ name }) => name).sort()).toEqual(names);
  expect(ended[0]).toMatchObject({ folder: 'Downloads', isSaved: true });
  expect(readdirSync(downloadsFolder).sort()).toEqual([...names, 'plan.txt']);
  expect(readFileSync(join(downloadsFolder, 'plan.txt'), 'utf8')).toBe('old');
});

test('saves a file that is larger than one message as it is', async () => {
  const { shell, open, evaluate, end } = createTestShell({ downloadsFolder: folder });
  onTestFinished(end);
  const ended = new Promise<EndedDownload>((resolve) => shell.downloads.on('end', resolve));
  const window = await open('<a id="link" download="noise.bin">Save</a>');
  // At 1,000,000 bytes per message, this length needs at least three reads. The page computes the
  // same bytes from the same formula, so the script stays short.
  const content = Uint8Array.from({ length: 2_500_001 }, (_, index) => (index * index) >> 8);
  const script = `link.href = URL.createObjectURL(
    new Blob([Uint8Array.from({ length: ${content.length} }, (_, index) => (index * index) >> 8)])); link.click()`;
  await evaluate(window, script);
  await ended;
  expect(readFileSync(join(folder, 'noise.bin')).equals(content)).toBe(true);
});

test('reports a file that can no longer be read, and saves nothing', async () => {
  const { shell, open, evaluate, end } = createTestShell({ downloadsFolder: folder });
  onTestFinished(end);
  const ended = new Promise<EndedDownload>((resolve) => shell.downloads.on('end', resolve));
  const window = await open('<a id="link" href="/plan" download="plan.txt">Save</a>');
  const requested: string[] = [];
  shell.pages.serve(async ({ url }) => {
    // The first request for a URL is the click's own and succeeds. The second is the `fetch` with
    // which the page reads the content again, and its status 500 makes the save fail.
    const status = requested.includes(url) ? 500 : 200;
    requested.push(url);
    return { status, headers: {}, body: 'Oak' };
  });
  await evaluate(window, 'link.click()');
  expect(await ended).toMatchObject({ name: 'plan.txt', isSaved: false });
  // An empty folder also shows that no `.part` file is left behind.
  expect(readdirSync(folder)).toEqual([]);
});

test('shortens a name that is too long for the disk, but keeps its ending', async () => {
  const { shell, open, evaluate, end } = createTestShell({ downloadsFolder: folder });
  onTestFinished(end);
  const ended = new Promise<EndedDownload>((resolve) => shell.downloads.on('end', resolve));
  const window = await open('<a id="link" href="data:text/plain,Oak">Save</a>');
  // Each repeat takes 9 bytes in UTF-8, so the name has 540 before its ending. Cut to 200 bytes,
  // it keeps 22 repeats (198 bytes) and one more two-byte letter. The pattern below allows a cut
  // after any letter, but no broken character.
  await evaluate(window, `link.download = 'план '.repeat(60) + '.txt'; link.click()`);
  const { name, isSaved } = await ended;
  expect(isSaved).toBe(true);
  expect(name).toMatch(/^(план )+[план]*\.txt$/);
  expect(readdirSync(folder)).toEqual([name]);
});

test.runIf(process.platform === 'linux')('finds the translated folder for downloads', () => {
  expect(findDownloadsFolder('/home/ada', folder)).toBe('/home/ada/Downloads');
  // The setting is on the second line, so it is found only if the search looks at the start of
  // each line.
  writeFileSync(join(folder, 'user-dirs.dirs'), '# Folders\nXDG_DOWNLOAD_DIR="$HOME/Téléchargements"\n');
  expect(findDownloadsFolder('/home/ada', folder)).toBe('/home/ada/Téléchargements');
});
