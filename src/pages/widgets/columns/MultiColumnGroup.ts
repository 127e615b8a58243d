import type { Position } from '../../../model/positions/Positioning2';

/** A column. */
export interface MultiColumnGroup {
  readonly id: string;
  readonly title: string;
  readonly subtitle: string | null;
  /** Columns of equal positions keep the order that they are given in. */
  readonly position: string | null;
  readonly isNoTagsGroup?: boolean;
}

/** What stands in columns. */
export interface MultiColumnItem {
  readonly id: string;
  readonly position?: Position;
}

/** The items of each column, from the top. */
export type GroupedItems<Item> = ReadonlyMap<string, readonly Item[]>;

/** Where an item is to stand; the index counts the other items above it. */
export interface ColumnPlace {
  readonly groupId: string;
  readonly index: number;
}
