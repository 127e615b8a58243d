import { toModel } from '../../../model/store/logics/toModel';
import { mapKinds } from '../../../model/store/mapKinds';
import type { StoreKind, StoreRecord } from '../../../model/store/StoreRecords';

type Fields = Record<string, unknown>;

/** No record is built without these ids, and none has these. */
const NO_IDS = { id: Symbol('id'), globalTaskId: Symbol('id') };

const DEFAULTS = mapKinds((kind) => toModel(kind, NO_IDS) as unknown as Fields);

/** JSON without the fields that hold their default, which are half of most records. */
export function encodeRecord(kind: StoreKind, record: StoreRecord): string {
  const [defaults, fields] = [DEFAULTS[kind], record as unknown as Fields];
  const rest: Fields = {};
  for (const field in defaults) if (fields[field] !== defaults[field]) rest[field] = fields[field];
  return JSON.stringify(rest);
}
