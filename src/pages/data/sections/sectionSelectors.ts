import { Positioning2 } from '../../../model/positions/Positioning2';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createChildrenFamily, createGroupedAtom } from '../store/groupedAtoms';

const groupedByBoardId = createGroupedAtom(
  cacheTaxonomy.section.all,
  (section) => section.boardId,
  Positioning2.comparePositionProperty,
);

/** The sections of each board are sorted by position. */
export const sectionSelectors = { groupedByBoardId, byBoardId: createChildrenFamily(groupedByBoardId) };
