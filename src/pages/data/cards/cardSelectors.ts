import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createGroupedAtom } from '../store/groupedAtoms';
import { compareSiblings } from '../updates/compareSiblings';

const bySection = createGroupedAtom(cacheTaxonomy.card.all, (card) => card.sectionId, compareSiblings);

/** The cards of each section are sorted by position. */
export const cardSelectors = { bySection };
