import moment from 'moment';
import { afterAll, vi } from 'vitest';

// The test files of a worker share its globals, so none may find what an earlier one has replaced.
afterAll(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
  // Importing one of its locales also makes it the global one.
  moment.locale('en');
});
