/*
 * Checks the window placements that `prepareProfile` writes into a real preferences file in a
 * temporary folder.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { prepareProfile } from './prepareProfile';

test('new windows open at their size and place, within the work area', () => {
  const folder = mkdtempSync(join(tmpdir(), 'velmo-profile-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const sizes = {
    'https://localhost/centred.html': { width: 600, height: 400 },
    'https://localhost/corner.html': { width: 300, height: 200, fromRight: 50, fromBottom: 90 },
    'https://localhost/large.html': { width: 2000, height: 2000 },
  };
  prepareProfile(folder, sizes, { x: 10, y: 20, width: 1000, height: 800 });
  const { browser } = JSON.parse(readFileSync(join(folder, 'Default/Preferences'), 'utf8'));
  // The centred page leaves 1000 - 600 = 400 pixels, so its left edge is 10 + 200 = 210. The
  // corner page starts at 10 + (1000 - 300 - 50) = 660. The large page is cut to 1000 by 800 and
  // fills the work area.
  expect(browser.app_window_placement).toMatchObject({
    'localhost_/centred.html': { left: 210, top: 220, right: 810, bottom: 620 },
    'localhost_/corner.html': { left: 660, top: 530, right: 960, bottom: 730 },
    'localhost_/large.html': { left: 10, top: 20, right: 1010, bottom: 820 },
  });
});
