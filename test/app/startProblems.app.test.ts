/*
 * Runs the start script as a child process with a broken environment and expects it to exit with
 * code 1 and one helpful line.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { expect, test } from 'vitest';
import { createDataFolder } from './startApplication';

const NO_DISPLAY = ':4999';

test.runIf(process.platform === 'linux').each([
  ['a program that is no browser', { CHROMIUM_PATH: '/bin/true' }, '/bin/true did not start.'],
  ['a display that is not running', {}, `Velmo can't open a window on this display (DISPLAY=${NO_DISPLAY}).`],
])('%s gets one line that says what to correct', async (_, environment, line) => {
  // The case's own variables are spread last, so they win. The second case adds none and fails on
  // `NO_DISPLAY` alone.
  const child = spawn(process.execPath, ['scripts/start.js'], {
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
    env: {
      ...process.env,
      VELMO_DATA_DIR: createDataFolder(),
      VELMO_HEADLESS: '0',
      VELMO_SERVICE_URL: '',
      WAYLAND_DISPLAY: '',
      DISPLAY: NO_DISPLAY,
      ...environment,
    },
  });
  let errors = '';
  child.stderr?.on('data', (text) => {
    errors += text;
  });
  let output = '';
  child.stdout?.on('data', (text) => {
    output += text;
  });
  // 'close' comes after the output streams have ended, while 'exit' could leave text unread.
  const [code] = await once(child, 'close');
  expect(code).toBe(1);
  expect(output).not.toContain('Velmo keeps running');
  // A stack trace or a second message would add lines and fail the comparison.
  expect(errors.trim().split('\n')).toEqual([expect.stringContaining(line)]);
});
