import { afterEach, beforeEach, vi } from 'vitest';

/**
 * Runs each test of the file, and the application it starts, in a time zone where it is now about noon. The
 * clock of the real application can't be faked, and "today" must not turn into yesterday during a test.
 */
export function stubMiddayTimeZone(): void {
  beforeEach(() => {
    // These zones are named by how many hours they are behind UTC.
    const hoursBehind = new Date().getUTCHours() - 12;
    vi.stubEnv('TZ', `Etc/GMT${hoursBehind < 0 ? '' : '+'}${hoursBehind}`);
  });
  afterEach(() => void vi.unstubAllEnvs());
}
