import { difference, union } from 'es-toolkit';
import { SYNC_LOGICS_BY_KIND } from '../../model/store/logics/SYNC_LOGICS';
import { toModel } from '../../model/store/logics/toModel';
import type { StoreKind, StoreRecord, StoreRecords } from '../../model/store/StoreRecords';
import { type Fields, getTimeField, isSame, SERVICE_FIELDS } from './recordFields';

/** Lists of IDs whose elements are added and removed independently of each other. */
const ID_LISTS: ReadonlySet<string> = new Set(['labels', 'owners', 'tags']);

/**
 * Restores fields of `written` whose sync counter is lower than in `stored`. A lower counter means that the
 * page based its write on a copy from before the latest local edit of that field.
 */
export function keepLaterEdits(kind: StoreKind, written: StoreRecord, stored: StoreRecord): void {
  const [next, known] = [written, stored] as unknown as [Fields, Fields];
  for (const { field, syncCounter } of SYNC_LOGICS_BY_KIND[kind].fieldsConfiguration) {
    if (!syncCounter || Number(next[syncCounter] ?? 0) >= Number(known[syncCounter] ?? 0)) continue;
    next[field] = known[field];
    next[syncCounter] = known[syncCounter];
    if (kind === 'task' && field === 'status') next.deleted = known.deleted;
  }
}

/**
 * Reconstructs the version that a stale write was based on, for when `ReplacedRecords` no longer has it. A
 * difference counts as the page's edit only if the field is client-only or its update time is unchanged. A
 * field without an update time also counts if the page was creating the record, which already existed. A sync
 * counter that is newer than the stored one always shows an edit, but not which value the page had seen.
 */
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
    const mayBeEdited =
      time in guess ? guess[time] === now[time] : clientFields.has(field) || !copy.lastUpdateDate;
    const counter = `${field}SyncCounter`;
    if (mayBeEdited) guess[field] = now[field];
    else if (!ID_LISTS.has(field) && Number(guess[counter] ?? 0) > Number(now[counter] ?? 0)) {
      guess[field] = undefined;
    }
  }
  return original;
}

/**
 * Returns `original` with the edits that `written` carries from earlier writes. A write stamps its fields with the
 * highest sync counter of the record, so a lower one belongs to an edit that has already reached the engine and may
 * since have been reverted.
 */
export function withEarlierEdits<K extends StoreKind>(
  kind: K,
  original: StoreRecords[K],
  written: StoreRecords[K],
): StoreRecords[K] {
  const record = toModel(kind, original);
  const [result, next] = [record, written] as unknown as [Fields, Fields];
  const { fieldsConfiguration } = SYNC_LOGICS_BY_KIND[kind];
  const counterOf = (name: string | undefined) => Number((name && next[name]) ?? 0);
  const latest = Math.max(...fieldsConfiguration.map(({ syncCounter }) => counterOf(syncCounter)));
  for (const { field, syncCounter, updateTime } of fieldsConfiguration) {
    const counter = counterOf(syncCounter);
    if (counter === 0 || counter === latest) continue;
    result[field] = next[field];
    result[updateTime] = next[updateTime];
  }
  return record;
}

/** Applies the fields that differ between `original` and `written` on top of the `current` record. */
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
    if (ID_LISTS.has(field) && !isSame(result[field], old[field])) {
      result[field] = rebaseIds(toIds(result[field]), toIds(old[field]), toIds(next[field]));
      continue;
    }
    // If the field changed after the page's copy was made, keep the copy's older update time, so that the
    // service can detect the conflict.
    const time = getTimeField(next, field);
    const isOverwriting = !isSame(result[field], old[field]) || next[time] !== old[time];
    // An outdated edit of another field may have dated the whole record back, which must stay so until it is sent.
    const isDatedBack = time === 'lastUpdateDate' && Number(result[time] ?? 0) < Number(next[time] ?? 0);
    if (isOverwriting && !isDatedBack && !clientFields.has(field)) result[time] = next[time] || 0;
    result[field] = next[field];
  }
  return record;
}

function rebaseIds(current: string[], original: string[], written: string[]): string[] {
  return union(difference(current, difference(original, written)), difference(written, original));
}

function toIds(value: unknown): string[] {
  return Array.isArray(value) ? value : [];
}
