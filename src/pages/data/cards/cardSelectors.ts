import { atomFamily } from 'jotai-family';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { sectionSelectors } from '../sections/sectionSelectors';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createGroupedAtom, createListAtom } from '../store/groupedAtoms';

const bySection = createGroupedAtom(
  cacheTaxonomy.card.all,
  (card) => card.sectionId,
  Positioning2.comparePositionProperty,
);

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
