import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { cacheTaxonomy } from '../store/cacheTaxonomy';

const idByCardId = atomFamily((cardId: string) =>
  atom((get) => {
    const sectionId = get(cacheTaxonomy.card.byId(cardId))?.sectionId ?? null;
    return get(cacheTaxonomy.section.byId(sectionId))?.boardId ?? null;
  }),
);

/** The selectors for the board of a card or section return null if any of these records is missing. */
export const boardSelectors = {
  /** Writable. Whether the board's calendar and timeline show the cards that have no due date beside them. */
  isBoardSidebarOpen: atomFamily((_boardId: string) => atom(false)),
  idByCardId,
  byCardId: atomFamily((cardId: string) =>
    atom((get) => get(cacheTaxonomy.board.byId(get(idByCardId(cardId))))),
  ),
  bySectionId: atomFamily((sectionId: string | null) =>
    atom((get) => get(cacheTaxonomy.board.byId(get(cacheTaxonomy.section.byId(sectionId))?.boardId ?? null))),
  ),
};
