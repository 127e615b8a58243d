import type { StoreKind, StoreRecords } from './StoreRecords';

/** The records that a page changed, by kind. */
export type StoreUpdates = { readonly [K in StoreKind]?: Iterable<StoreRecords[K]> | undefined };

/** A page's write as sent to the main process. Records arrive as plain data. */
export type SyncIpcUpdate = { readonly [K in StoreKind]?: readonly StoreRecords[K][] | undefined } & {
  /** The window's ID and the number of the write, separated by a colon. */
  readonly fromId: string;
};
