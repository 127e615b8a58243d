import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { cacheTaxonomy } from '../store/cacheTaxonomy';

const idByCardId = atomFamily((cardId: string) =>
  atom((get) => {
    const sectionId = get(cacheTaxonomy.card.byId(cardId))?.sectionId ?? null;
    return get(cacheTaxonomy.section.byId(sectionId))?.boardId ?? null;
  }),
);

/** Selectors for the board of a card or section. They return null if any of these records is missing. */
export const boardSelectors = {
  idByCardId,
  byCardId: atomFamily((cardId: string) =>
    atom((get) => get(cacheTaxonomy.board.byId(get(idByCardId(cardId))))),
  ),
  bySectionId: atomFamily((sectionId: string | null) =>
    atom((get) => get(cacheTaxonomy.board.byId(get(cacheTaxonomy.section.byId(sectionId))?.boardId ?? null))),
  ),
};
