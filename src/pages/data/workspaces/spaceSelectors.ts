/*
 * Derives workspaces from the cached store atoms. A card leads to its board's ID, the board to its
 * `spaceId`, and that to the workspace. If the board isn't found, the workspace is looked up with
 * null.
 */
import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { boardSelectors } from '../boards/boardSelectors';
import { cacheTaxonomy } from '../store/cacheTaxonomy';

const byBoardId = atomFamily((boardId: string | null) =>
  atom((get) => get(cacheTaxonomy.space.byId(get(cacheTaxonomy.board.byId(boardId))?.spaceId ?? null))),
);

export const spaceSelectors = {
  activeAsMap: atom((get) => get(cacheTaxonomy.space.all).dictionary),
  activeAsList: atom((get) => get(cacheTaxonomy.space.all).list),
  byBoardId,
  byCardId: atomFamily((cardId: string) =>
    atom((get) => get(byBoardId(get(boardSelectors.idByCardId(cardId))))),
  ),
};
