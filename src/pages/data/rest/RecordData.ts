import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';

/** A record as the service answers it: the plain fields of its class, from which `create` makes one. */
export type RecordData<K extends StoreKind> = {
  readonly [Name in Exclude<keyof StoreRecords[K], 'get' | 'set' | 'id'>]?: StoreRecords[K][Name] | undefined;
} & { readonly id: string };

/** A new board with everything on it. */
export interface BoardWithContent {
  readonly boards: readonly RecordData<'board'>[];
  readonly sections: readonly RecordData<'section'>[];
  readonly tags: readonly RecordData<'tag'>[];
  readonly cards: readonly RecordData<'card'>[];
}

/** One part of a list that the service answers from the newest to the oldest. */
export interface Page<Item> {
  readonly data: readonly Item[];
  readonly is_last_page: boolean;
}

/** A report that the service prepares; the times are in seconds. */
export interface BackgroundJob {
  readonly task_id: string;
  readonly polling_interval: number;
  readonly total_timeout: number;
}
