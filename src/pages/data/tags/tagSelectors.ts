/*
 * Derives sorted tag lists per board from the cached tags. The tags for a card are found through
 * its board's ID, so they follow the card when that ID changes.
 */
import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { boardSelectors } from '../boards/boardSelectors';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createChildrenFamily, createGroupedAtom } from '../store/groupedAtoms';
import { compareSiblings } from '../updates/compareSiblings';

const groupedByBoardId = createGroupedAtom(cacheTaxonomy.tag.all, (tag) => tag.boardId, compareSiblings);
const byBoardId = createChildrenFamily(groupedByBoardId);

/** Tags are sorted by position. */
export const tagSelectors = {
  groupedByBoardId,
  byBoardId,
  possibleTagsByCardId: atomFamily((cardId: string) =>
    atom((get) => get(byBoardId(get(boardSelectors.idByCardId(cardId))))),
  ),
};
