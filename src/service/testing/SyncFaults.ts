import { z } from 'zod';
import { KIND_NAMES } from '../kinds/RecordKind';

const kind = z.enum(KIND_NAMES);

export const SyncFault = z.object({
  times: z.number().int().positive(),
  omitKind: kind.optional(),
  /** Overrides the `statusCode` of these record kinds. */
  kindStatus: z.partialRecord(kind, z.number()).optional(),
  jobNeverReady: z.boolean().optional(),
  syncId: z.number().nullable().optional(),
  prevLastUpdateDate: z.number().optional(),
  /** The push is stored, but no response is sent. */
  silent: z.boolean().optional(),
});
export type SyncFault = z.output<typeof SyncFault>;

/** Holds the failure to inject into the next sync responses, including those that the service initiates. */
export class SyncFaults {
  private _fault: SyncFault | null = null;
  private _remaining = 0;

  set(fault: SyncFault | null): void {
    this._fault = fault;
    this._remaining = fault?.times ?? 0;
  }

  take(): SyncFault | null {
    return this._remaining-- > 0 ? this._fault : null;
  }

  /** Each poll of a stuck job uses up one of the fault's `times`. */
  isJobStuck(): boolean {
    return this._fault?.jobNeverReady === true && this.take() !== null;
  }
}

/** Returns the JSON of a sync response with the fault applied. */
export function applySyncFault(json: string, fault: SyncFault | null): string {
  if (!fault) return json;
  const response = JSON.parse(json);
  if (fault.syncId !== undefined) response.syncId = fault.syncId;
  for (const [name, status] of Object.entries(fault.kindStatus ?? {}))
    response.models[name].statusCode = status;
  if (fault.omitKind) delete response.models[fault.omitKind];
  return JSON.stringify(response);
}
