import { z } from 'zod';
import { KIND_NAMES } from '../kinds/RecordKind';

const kind = z.enum(KIND_NAMES);

export const SyncFault = z.object({
  times: z.number().int().positive(),
  omitKind: kind.optional(),
  /** Other status codes by kind. */
  kindStatus: z.partialRecord(kind, z.number()).optional(),
  jobNeverReady: z.boolean().optional(),
  syncId: z.number().nullable().optional(),
  prevLastUpdateDate: z.number().optional(),
  /** The push is taken, but nothing comes back. */
  silent: z.boolean().optional(),
});
export type SyncFault = z.output<typeof SyncFault>;

/** What tests ask to be wrong with the next sync answers, those sent unasked included. */
export class SyncFaults {
  private _fault: SyncFault | null = null;
  private _left = 0;

  set(fault: SyncFault | null): void {
    this._fault = fault;
    this._left = fault?.times ?? 0;
  }

  take(): SyncFault | null {
    return this._left-- > 0 ? this._fault : null;
  }

  /** Each question counts as one of the times. */
  isJobStuck(): boolean {
    return this._fault?.jobNeverReady === true && this.take() !== null;
  }
}

/** Spoils the text of one answer. */
export function applySyncFault(json: string, fault: SyncFault | null): string {
  if (!fault) return json;
  const answer = JSON.parse(json);
  if (fault.syncId !== undefined) answer.syncId = fault.syncId;
  for (const [name, status] of Object.entries(fault.kindStatus ?? {}))
    answer.models[name].statusCode = status;
  if (fault.omitKind) delete answer.models[fault.omitKind];
  return JSON.stringify(answer);
}
