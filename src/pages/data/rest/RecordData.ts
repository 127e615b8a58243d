import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';

/** A record as it appears in a response: plain fields that can be passed to the record class's `create`. */
export type RecordData<K extends StoreKind> = {
  readonly [Name in Exclude<keyof StoreRecords[K], 'get' | 'set' | 'id'>]?: StoreRecords[K][Name] | undefined;
} & { readonly id: string };

/** The response to creating a board: the board with its sections, tags and cards. */
export interface CompositeBoardResponse {
  readonly boards: readonly RecordData<'board'>[];
  readonly sections: readonly RecordData<'section'>[];
  readonly tags: readonly RecordData<'tag'>[];
  readonly cards: readonly RecordData<'card'>[];
}

/** One page of a paginated response, ordered from newest to oldest. */
export interface Page<Item> {
  readonly data: readonly Item[];
  readonly is_last_page: boolean;
}

/** A job that the service runs in the background. The interval and the timeout are in seconds. */
export interface BackgroundJob {
  readonly task_id: string;
  readonly polling_interval: number;
  readonly total_timeout: number;
}
