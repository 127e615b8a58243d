import { cleanup } from '@testing-library/react';
import { afterAll } from 'vitest';
import { rafBatch } from '../../src/pages/kit/utils/rafBatch';

// The test files of a worker share its page, so none may find what an earlier one has left there.
afterAll(async () => {
  cleanup();
  // Otherwise the next file's callbacks could join this batch, and wait forever once that file replaces the timers. If
  // this times out, the file has dropped a batch with its fake timers: it lacks `vi.runOnlyPendingTimers()`.
  await new Promise<void>(rafBatch);
  document.body.replaceChildren();
  // The language's direction and the theme.
  for (const element of [document.documentElement, document.body]) {
    for (const name of element.getAttributeNames()) element.removeAttribute(name);
  }
  for (const meta of document.querySelectorAll('meta[name^="velmo-"]')) meta.remove();
  localStorage.clear();
  sessionStorage.clear();
});
