import { defineRecord } from './defineRecord';
import { field, synced } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

/** A section of a grocery list, which groups the items of one category. */
export class GrocerySectionRecord extends defineRecord('GrocerySectionRecord', {
  id: field(NOT_INITIALIZED_ID),
  groceryBoardId: field(NOT_INITIALIZED_ID),
  /** The ID of a category in the grocery catalogue. */
  groceryCategoryId: field(0),
  creationDate: field(0),
  lastUpdateDate: field<number | null>(null),
  name: synced(''),
  dirty: field(0),
}) {}
