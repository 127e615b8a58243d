import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createChildrenFamily, createGroupedAtom } from '../store/groupedAtoms';
import { compareSiblings } from '../updates/compareSiblings';

const groupedByBoardId = createGroupedAtom(
  cacheTaxonomy.section.all,
  (section) => section.boardId,
  compareSiblings,
);

/** The sections of each board are sorted by position. */
export const sectionSelectors = { groupedByBoardId, byBoardId: createChildrenFamily(groupedByBoardId) };
