import { vi } from 'vitest';
import { type RunningService, startService } from '../../src/service/startService';

/** A service that the requests of the page under test reach. */
export async function startServiceForPage(): Promise<RunningService> {
  const service = await startService({ hasTestControls: true });
  vi.stubEnv('VELMO_SERVICE_URL', service.origin);
  // The service lets no other origin in but the application's own.
  (window as unknown as { happyDOM: { setURL(url: string): void } }).happyDOM.setURL(service.origin);
  return service;
}
