import { STORE_RECORD_CLASSES, type StoreKind } from './StoreRecords';

/** The store kinds in their fixed order. */
export const TYPES = Object.keys(STORE_RECORD_CLASSES) as readonly StoreKind[];
