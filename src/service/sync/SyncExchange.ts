/*
 * Turns a sync request into a response that holds the caller's visible changes. A push is merged
 * first and then read back together with everything else that changed, while a push without items
 * is answered like a pull. The result stays an object until it is encoded as text.
 */
import { z } from 'zod';
import { KIND_NAMES } from '../kinds/RecordKind';
import type { Caller, RecordStore } from '../storage/RecordStore';
import { type MergeServices, mergePush } from './mergePush';
import type { SyncItems, SyncReader } from './SyncReader';
import { toResponseItem } from './toResponseItem';

/**
 * Only the kind names and the outer shape are checked, so the merge receives field values of
 * unknown type.
 */
export const SyncRequest = z.object({
  syncId: z.number(),
  models: z.partialRecord(
    z.enum(KIND_NAMES),
    z.object({ items: z.array(z.record(z.string(), z.unknown())).optional() }),
  ),
});
export type SyncRequest = z.output<typeof SyncRequest>;

export interface SyncResponse {
  /** Only present in the response to a request that had a `syncId`. */
  readonly syncId?: number;
  readonly lastUpdateDate: number;
  readonly items: SyncItems;
}

/** Handles sync pushes and pulls for both transports, HTTP and WebSocket. */
export class SyncExchange {
  constructor(
    private readonly _records: RecordStore,
    private readonly _reader: SyncReader,
    private readonly _services: MergeServices,
  ) {}

  /** Returns the user's changes after `since`, or all live records if `since` is 0. */
  pull(user: string, since: number): SyncResponse {
    const items = this._reader.readChanges(user, since);
    // The time never falls behind the client's own: with a clock at 480 and `since` at 500, it is
    // 500.
    return { lastUpdateDate: Math.max(this._records.clock.last, since), items };
  }

  push(caller: Caller, { syncId, models }: SyncRequest, since: number): SyncResponse {
    const hasItems = Object.values(models).some((model) => model?.items?.length);
    if (!hasItems) return { syncId, ...this.pull(caller.user, since) };
    const pushed = this._records.write(
      caller,
      (changes) => mergePush(changes, models, caller, this._services),
      {
        isPush: true,
      },
    );
    // Reading after the write includes changes that the merge made to other records. The pushed
    // ones are skipped here and added below, so none appears twice.
    const items = this._reader.readChanges(caller.user, since, pushed);
    for (const record of pushed) {
      const item = toResponseItem(this._reader, caller.user, record, since);
      if (item) items.add(record.kind, JSON.stringify(item));
    }
    return { syncId, lastUpdateDate: Math.max(this._records.clock.last, since), items };
  }
}

export function encodeSyncResponse({ syncId, lastUpdateDate, items }: SyncResponse): string {
  const head = syncId === undefined ? '' : `"syncId":${syncId},`;
  // The items are already JSON text, so stringifying the whole response would escape them a second
  // time.
  return `{${head}"lastUpdateDate":${lastUpdateDate},"models":${items.toJson()}}`;
}
