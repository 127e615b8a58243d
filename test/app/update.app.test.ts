/*
 * Runs the application against an update feed of the test service, first with a corrupt download
 * and then with an intact one. A small shell script stands in as the installer and leaves a copy
 * of what it was given, which shows whether it ran and with which update. Both starts share a data
 * folder, so the second also shows that a refused update doesn't block a later one.
 */
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { createDataFolder, createTestAccount, startApplication } from './startApplication';

// The installer is a shell script, which Windows can't start.
test.skipIf(process.platform === 'win32')(
  'refuses a corrupt update, and offers and installs an intact one',
  async () => {
    const account = await createTestAccount();
    const dataFolder = createDataFolder();
    const installer = join(createDataFolder(), 'install');
    // The name grows from "install" to "installed", so the copy lands beside the script.
    const installed = `${installer}ed`;
    writeFileSync(installer, `#!/bin/sh\ncp "$1" "${installed}"\n`, { mode: 0o700 });
    const environment = {
      VELMO_UPDATE_FEED_URL: `${account.service.origin}/outside/updates`,
      VELMO_UPDATE_INSTALLER: installer,
    };

    await account.device.post('/__test/update', { version: '9.0.0', corrupt: true });
    const first = await startApplication({ account, dataFolder, environment });
    // The refusal must be logged first. Before that, a missing offer would prove nothing.
    await expect.poll(first.readLog).toContain('The downloaded update is corrupt');
    await first.page.getByRole('main').waitFor();
    expect(await first.page.getByText('A new version').count()).toBe(0);
    await first.stop();
    // The refused download is gone from the folder, and the installer never ran.
    expect([readdirSync(join(dataFolder, 'updates')), existsSync(installed)]).toEqual([[], false]);

    await account.device.post('/__test/update', { version: '9.0.0' });
    const second = await startApplication({ account, dataFolder, environment });
    await second.page.getByRole('button', { name: 'Update', exact: true }).click();
    // The click has to end the application with code 0. The installer's copy may appear later, so
    // the next line polls too.
    await expect.poll(() => second.process.exitCode).toBe(0);
    await expect.poll(() => readFileSync(installed, 'utf8')).toBe('Velmo 9.0.0\n');
  },
);
