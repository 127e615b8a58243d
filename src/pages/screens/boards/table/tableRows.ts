import type { CardDrag, SectionDrag } from '../useBoardDrag';

/**
 * One row of the table. Every section starts with its title and ends with a foot, which holds the quick-add field
 * and the gap to the next section.
 */
export interface TableRow {
  readonly type: 'section' | 'card' | 'foot';
  /** Unique within the table. For cards and sections, it is the record's ID. */
  readonly id: string;
  readonly sectionId: string;
  /** The number of the section's cards above the row, not counting the dragged ones. */
  readonly index: number;
}

interface TableContent {
  readonly sectionIds: readonly string[];
  /** The shown cards of each section. */
  readonly cardIds: ReadonlyMap<string, readonly string[]>;
  readonly collapsedIds: ReadonlySet<string>;
  readonly drag: CardDrag | SectionDrag | null;
}

export const getFootId = (sectionId: string) => `${sectionId}:foot`;

/** Lists the rows from top to bottom, with whatever is being dragged at the place where it would land. */
export function getTableRows({ sectionIds, cardIds, collapsedIds, drag }: TableContent): TableRow[] {
  const order = drag?.type === 'section' ? previewSections(sectionIds, drag) : sectionIds;
  return order.flatMap((sectionId) => {
    const isCollapsed = collapsedIds.has(sectionId) || drag?.type === 'section';
    let ids = cardIds.get(sectionId) ?? [];
    if (drag?.type === 'card') {
      ids = ids.filter((id) => !drag.cardIds.has(id) || (id === drag.id && !drag.place));
      if (drag.place?.groupId === sectionId) ids = ids.toSpliced(drag.place.index, 0, drag.id);
    }
    const rows: TableRow[] = [{ type: 'section', id: sectionId, sectionId, index: 0 }];
    let index = 0;
    for (const id of ids) {
      // A card that is dragged over a collapsed section still shows where it would land.
      if (!isCollapsed || id === drag?.id) rows.push({ type: 'card', id, sectionId, index });
      if (id !== drag?.id) index += 1;
    }
    rows.push({ type: 'foot', id: getFootId(sectionId), sectionId, index });
    return rows;
  });
}

function previewSections(sectionIds: readonly string[], { id, overId }: SectionDrag): readonly string[] {
  const index = sectionIds.indexOf(overId ?? id);
  return index === -1 ? sectionIds : sectionIds.filter((other) => other !== id).toSpliced(index, 0, id);
}
