import { SYNC_LOGICS_BY_KIND } from '../../model/store/logics/SYNC_LOGICS';
import { toModel } from '../../model/store/logics/toModel';
import type { StoreKind, StoreRecord, StoreRecords } from '../../model/store/StoreRecords';
import { type Fields, isSame, SERVICE_FIELDS } from './recordFields';

/** A field with a lower stamp is from before the last edit of it: the page has written on a copy that it held on to. */
export function keepLaterEdits(kind: StoreKind, written: StoreRecord, stored: StoreRecord): void {
  const [next, known] = [written, stored] as unknown as [Fields, Fields];
  for (const { field, syncCounter } of SYNC_LOGICS_BY_KIND[kind].fieldsConfiguration) {
    if (!syncCounter || Number(next[syncCounter] ?? 0) >= Number(known[syncCounter] ?? 0)) continue;
    next[field] = known[field];
    next[syncCounter] = known[syncCounter];
    if (kind === 'task' && field === 'status') next.deleted = known.deleted;
  }
}

/** For a copy so old that its original is forgotten: only a field whose time has not moved on can hold an edit. */
export function guessOriginal<K extends StoreKind>(
  kind: K,
  copy: StoreRecords[K],
  current: StoreRecords[K],
): StoreRecords[K] {
  const original = toModel(kind, copy);
  const { clientFields } = SYNC_LOGICS_BY_KIND[kind];
  const [guess, now] = [original, current] as unknown as [Fields, Fields];
  for (const field of Object.keys(guess)) {
    const time = `${field}UpdateTime`;
    const mayBeEdited = time in guess ? guess[time] === now[time] : clientFields.has(field);
    if (mayBeEdited) guess[field] = now[field];
  }
  return original;
}

/** Brings what a page has changed on an old copy into the record of now. */
export function rebaseWrite<K extends StoreKind>(
  kind: K,
  current: StoreRecords[K],
  original: StoreRecords[K],
  written: StoreRecords[K],
): StoreRecords[K] {
  const record = toModel(kind, { ...current, dirty: 1 });
  const { clientFields } = SYNC_LOGICS_BY_KIND[kind];
  const [result, old, next] = [record, original, written] as unknown as [Fields, Fields, Fields];
  for (const field of Object.keys(next)) {
    if (SERVICE_FIELDS.test(field) || isSame(old[field], next[field])) continue;
    // Somebody else has changed the value since: the service must see that the page did not know.
    const time = `${field}UpdateTime` in next ? `${field}UpdateTime` : 'lastUpdateDate';
    const isOverwriting = !isSame(result[field], old[field]) || next[time] !== old[time];
    if (isOverwriting && !clientFields.has(field)) result[time] = next[time] || 0;
    result[field] = next[field];
  }
  return record;
}
