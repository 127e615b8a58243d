import type { KindName, RecordData } from '../kinds/RecordKind';
import type { StoredRecord } from '../storage/RecordChanges';

/** One record of a push, after the push has been merged. */
export interface MergedItem {
  readonly kind: KindName;
  readonly id: string;
  readonly item: RecordData;
  /** The stored data before the push, or null if the record was new. */
  readonly before: RecordData | null;
  /** The record that holds the item's values now: the record itself or what took its place. */
  readonly stored: StoredRecord | null;
  /** The stored values under the item's field names, if `stored` is of another kind. */
  readonly storedValues?: RecordData | undefined;
  /** What a new record belongs to, as far as that exists. */
  readonly parents: readonly StoredRecord[];
}

/** The outcome of merging one pushed record, from which its response item is built. */
export interface PushedRecord extends MergedItem {
  /** The pushed values if the record could not be stored at all, otherwise null. */
  readonly unstored: RecordData | null;
}
