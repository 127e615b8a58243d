import { STORE_RECORD_CLASSES, type StoreKind } from './StoreRecords';

/** All record kinds, in a fixed order. */
export const TYPES = Object.keys(STORE_RECORD_CLASSES) as readonly StoreKind[];
