import { isEqual } from 'es-toolkit';
import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { categoryState } from '../../../data/categories/categoryState';
import { boardMemberSelectors } from '../../../data/members/memberSelectors';
import { cacheTaxonomy } from '../../../data/store/cacheTaxonomy';

/** The board tag or personal label with this ID, or null. */
export const tagAtom = atomFamily((id: string | null) =>
  atom((get) => get(cacheTaxonomy.tag.byId(id)) ?? get(cacheTaxonomy.label.byId(id))),
);

/** Names the place of a task: the workspace, board and section, or a list. Unknown lists are the default one. */
export const listAtom = atomFamily(
  ([listOrBoardId, sectionId]: readonly [listOrBoardId: string | null, sectionId: string | null]) =>
    atom((get) => {
      const board = get(cacheTaxonomy.board.byId(listOrBoardId));
      if (!board) {
        const list = get(cacheTaxonomy.category.byId(listOrBoardId)) ?? get(categoryState.defaultCategory);
        return list?.name ?? '';
      }
      const space = get(cacheTaxonomy.space.byId(board.spaceId));
      const section = get(cacheTaxonomy.section.byId(sectionId));
      return [space?.name, board.name, section?.name].filter(Boolean).join(' > ');
    }),
  isEqual,
);

/** The board's member with this public user ID, or null. */
export const memberAtom = atomFamily(
  ([boardId, memberId]: readonly [boardId: string | null, memberId: string | null]) =>
    atom((get) => get(boardMemberSelectors.asMap(boardId)).get(memberId ?? '') ?? null),
  isEqual,
);
