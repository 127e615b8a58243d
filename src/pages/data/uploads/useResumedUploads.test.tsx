/*
 * Checks that a kept upload waits for the service. Pings fail at first and succeed later, and the
 * `fetch` stub, which tells pings from other requests by their URL, records for each other request
 * whether the service was online.
 */
import { cleanup, renderHook } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { KEPT_UPLOADS_USS_KEY } from '../../../model/config/storageKeys';
import { getUserSessionStorageKeyNameInStorage } from '../../auth/userSessionStorageKeys';
import { useResumedUploads } from './useResumedUploads';

// The simulated DOM has no browser database.
vi.mock('idb-keyval', () => ({ get: async () => new File(['Receipts'], 'receipts.txt') }));

test('files that were left when Velmo quit are uploaded once the service responds', async () => {
  vi.stubEnv('VELMO_SERVICE_URL', 'http://service');
  onTestFinished(cleanup);
  let isOnline = false;
  let pings = 0;
  const uploads: boolean[] = [];
  vi.stubGlobal('fetch', async (url: string) => {
    if (!url.endsWith(SERVICE_PATHS.ping)) {
      uploads.push(isOnline);
      // A promise that never settles holds the upload at this request, so the later steps need no
      // stubs.
      return new Promise(() => {});
    }
    pings++;
    if (!isOnline) throw new TypeError('Failed to fetch');
    return new Response();
  });
  const { desktop, wrapper } = await createStoreWrapper({ task: [{ id: 'taxes' }] });
  const upload = { fileId: 'receipts', taskId: 'taxes', kind: 'task_attachment', startedAt: 1 };
  // The value is encoded twice, because the string read from the session storage is itself JSON
  // that is parsed again.
  desktop.stored.set(
    getUserSessionStorageKeyNameInStorage(KEPT_UPLOADS_USS_KEY),
    JSON.stringify(JSON.stringify([upload])),
  );
  renderHook(useResumedUploads, { wrapper });
  await vi.waitFor(() => expect(pings).toBeGreaterThan(0), { timeout: 30_000 });
  isOnline = true;
  // A request sent while offline would put `false` first, and the list could then never equal
  // `[true]`.
  await vi.waitFor(() => expect(uploads).toEqual([true]), { timeout: 30_000 });
});
