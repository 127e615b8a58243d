import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { cacheTaxonomy } from '../store/cacheTaxonomy';

const idByCardId = atomFamily((cardId: string) =>
  atom((get) => {
    const sectionId = get(cacheTaxonomy.card.byId(cardId))?.sectionId ?? null;
    return get(cacheTaxonomy.section.byId(sectionId))?.boardId ?? null;
  }),
);

/** Look up the board of a card or section. The result is null if any record on the way is missing. */
export const boardSelectors = {
  idByCardId,
  byCardId: atomFamily((cardId: string) =>
    atom((get) => get(cacheTaxonomy.board.byId(get(idByCardId(cardId))))),
  ),
  bySectionId: atomFamily((sectionId: string | null) =>
    atom((get) => get(cacheTaxonomy.board.byId(get(cacheTaxonomy.section.byId(sectionId))?.boardId ?? null))),
  ),
};
