import { atomFamily } from 'jotai-family';
import { sectionSelectors } from '../sections/sectionSelectors';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createGroupedAtom, createListAtom } from '../store/groupedAtoms';
import { compareSiblings } from '../updates/compareSiblings';

const bySection = createGroupedAtom(cacheTaxonomy.card.all, (card) => card.sectionId, compareSiblings);

/** The cards of each section are sorted by position. */
export const cardSelectors = {
  bySection,
  completedCardsByBoard: atomFamily((boardId: string) =>
    createListAtom((get) =>
      get(sectionSelectors.byBoardId(boardId))
        .flatMap(({ id }) => get(bySection).allMap.get(id) ?? [])
        .filter(({ isChecked }) => isChecked),
    ),
  ),
};
