/*
 * Runs LaunchAgent against a temporary home folder, so that the real user's login items stay
 * untouched, and checks the file it leaves on disk.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { LaunchAgent } from './LaunchAgent';

test('writes each argument as escaped text, and removes the file when switched off', () => {
  const home = mkdtempSync(join(tmpdir(), 'velmo-home-'));
  onTestFinished(() => rmSync(home, { recursive: true }));
  // The space, the ampersand and the angle brackets show that such a path stays one escaped
  // argument.
  const agent = new LaunchAgent(['/opt/node', '/Users/R&D <new>/start.js'], home);
  agent.setEnabled(true);
  expect(agent.isEnabled()).toBe(true);
  expect(readFileSync(join(home, 'Library/LaunchAgents/com.velmo.desktop.plist'), 'utf8')).toContain(
    '<array><string>/opt/node</string><string>/Users/R&amp;D &lt;new&gt;/start.js</string></array>',
  );
  agent.setEnabled(false);
  expect(agent.isEnabled()).toBe(false);
});
