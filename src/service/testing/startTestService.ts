import { afterAll, beforeEach } from 'vitest';
import { type RunningService, startService } from '../startService';

/** Starts the service for one file of tests. Its data is deleted before each test. */
export async function startTestService(): Promise<RunningService> {
  const service = await startService({ hasTestControls: true });
  beforeEach(async () => {
    await fetch(`${service.origin}/__test/reset`, { method: 'POST' });
  });
  afterAll(() => service.close());
  return service;
}
