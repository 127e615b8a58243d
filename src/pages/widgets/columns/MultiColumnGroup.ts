import type { Position } from '../../../model/positions/Positioning2';

export interface MultiColumnGroup {
  readonly id: string;
  readonly title: string;
  readonly subtitle: string | null;
  /** Columns with equal positions keep their given order. */
  readonly position: string | null;
  readonly isNoTagsGroup?: boolean;
}

export interface MultiColumnItem {
  readonly id: string;
  readonly position?: Position;
}

/** The items of each column from top to bottom, keyed by group ID. */
export type GroupedItems<Item> = ReadonlyMap<string, readonly Item[]>;

/** The target position of an item. `index` is the number of other items above it. */
export interface ColumnPlace {
  readonly groupId: string;
  readonly index: number;
}
