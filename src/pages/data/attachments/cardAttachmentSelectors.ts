import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createGroupedAtom } from '../store/groupedAtoms';

const groupedByCardId = createGroupedAtom(
  cacheTaxonomy.cardAttachment.all,
  (attachment) => attachment.cardId,
);

export const cardAttachmentSelectors = {
  groupedByCardId,
  countByCardId: atomFamily((cardId: string) =>
    atom((get) => get(groupedByCardId).allMap.get(cardId)?.length ?? 0),
  ),
};
