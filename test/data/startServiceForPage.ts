import { vi } from 'vitest';
import { type RunningService, startService } from '../../src/service/startService';

/** Starts a service and points the requests of the page under test at it. */
export async function startServiceForPage(): Promise<RunningService> {
  const service = await startService({ hasTestControls: true });
  vi.stubEnv('VELMO_SERVICE_URL', service.origin);
  // The service rejects requests from foreign origins, so give the page the service's origin.
  (window as unknown as { happyDOM: { setURL(url: string): void } }).happyDOM.setURL(service.origin);
  return service;
}
