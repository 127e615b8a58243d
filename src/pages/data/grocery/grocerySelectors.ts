/*
 * Derives live views of the cached grocery records. Cards are grouped by section and sections by
 * board, and both exported states read these two groupings, so a changed card reaches the views of
 * its section and its board.
 */
import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createChildrenFamily, createGroupedAtom, createListAtom, toDictionary } from '../store/groupedAtoms';
import { compareSiblings } from '../updates/compareSiblings';

const cardsBySectionId = createChildrenFamily(
  createGroupedAtom(cacheTaxonomy.groceryCard.all, (card) => card.grocerySectionId, compareSiblings),
);

const sectionsByBoardId = createChildrenFamily(
  createGroupedAtom(
    cacheTaxonomy.grocerySection.all,
    (section) => section.groceryBoardId,
    (a, b) => a.groceryCategoryId - b.groceryCategoryId,
  ),
);

export const grocerySectionsState = {
  /** The board's non-empty sections, sorted by catalog category. */
  byBoardId: atomFamily((boardId: string) => {
    // The filter reads the cards of every section on the board, so a section enters the list with
    // its first card and leaves it with its last.
    const sorted = createListAtom((get) =>
      get(sectionsByBoardId(boardId)).filter(({ id }) => get(cardsBySectionId(id)).length > 0),
    );
    return atom((get) => ({ sorted: get(sorted), dictionary: toDictionary(get(sorted)) }));
  }),
};

export const groceryCardsState = {
  byId: cacheTaxonomy.groceryCard.byId,
  /** Sorted by position. */
  bySectionId: cardsBySectionId,
  byBoardId: atomFamily((boardId: string) =>
    atom((get) => {
      // Cards come out in section order, then in sibling order within each section. Empty sections
      // add nothing, so they need no filter here.
      const list = get(sectionsByBoardId(boardId)).flatMap(({ id }) => get(cardsBySectionId(id)));
      return { list, dictionary: toDictionary(list) };
    }),
  ),
};
