import { toModel } from '../../../model/store/logics/toModel';
import { mapKinds } from '../../../model/store/mapKinds';
import type { StoreKind, StoreRecord } from '../../../model/store/StoreRecords';

type Fields = Record<string, unknown>;

/** Placeholders for the required IDs. A symbol never equals a real ID, so IDs are always written. */
const NO_IDS = { id: Symbol('id'), globalTaskId: Symbol('id') };

const DEFAULTS = mapKinds((kind) => toModel(kind, NO_IDS) as unknown as Fields);

/** Serialises a record as JSON, omitting fields with default values (about half of a typical record). */
export function encodeRecord(kind: StoreKind, record: StoreRecord): string {
  const [defaults, fields] = [DEFAULTS[kind], record as unknown as Fields];
  const rest: Fields = {};
  for (const field in defaults) if (fields[field] !== defaults[field]) rest[field] = fields[field];
  return JSON.stringify(rest);
}
