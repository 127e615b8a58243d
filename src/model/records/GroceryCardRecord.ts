import { GroceryCardStatus } from '../enums/GroceryCardStatus';
import { defineRecord } from './defineRecord';
import { field, synced } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

/** An item on a grocery list. */
export class GroceryCardRecord extends defineRecord('GroceryCardRecord', {
  id: field(NOT_INITIALIZED_ID),
  grocerySectionId: synced(NOT_INITIALIZED_ID),
  creationDate: field(0),
  lastUpdateDate: field<number | null>(null),
  position: synced<string | null>(null),
  name: synced(''),
  status: synced(GroceryCardStatus.Active),
  dirty: field(0),
  /** True for a locally created item until the service's copy replaces it. */
  pendingInitialSync: field<boolean | null>(null),
}) {}
