import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { boardSelectors } from '../boards/boardSelectors';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createChildrenFamily, createGroupedAtom } from '../store/groupedAtoms';

const groupedByBoardId = createGroupedAtom(
  cacheTaxonomy.tag.all,
  (tag) => tag.boardId,
  Positioning2.comparePositionProperty,
);
const byBoardId = createChildrenFamily(groupedByBoardId);

/** Tags are sorted by position. */
export const tagSelectors = {
  groupedByBoardId,
  byBoardId,
  possibleTagsByCardId: atomFamily((cardId: string) =>
    atom((get) => get(byBoardId(get(boardSelectors.idByCardId(cardId))))),
  ),
};
