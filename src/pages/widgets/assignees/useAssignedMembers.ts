/*
 * Resolves a section to its board and a card's owner IDs to that board's members, subscribing to
 * both in the store.
 */
import { useAtomValue } from 'jotai';
import { useContext } from 'react';
import { boardMemberSelectors } from '../../data/members/memberSelectors';
import { cacheTaxonomy } from '../../data/store/cacheTaxonomy';
import { compareMemberNames, type Person } from '../members/memberSearch';
import { ArchivedBoardContext } from './ArchivedBoardContext';

/** Returns the owners who are still members of the section's board, sorted by name. */
export function useAssignedMembers(
  sectionId: string,
  owners: readonly string[],
): { boardId: string | null; members: Person[] } {
  const archivedBoardId = useContext(ArchivedBoardContext);
  // The stored section takes precedence; the context steps in only when that yields no board.
  const boardId = useAtomValue(cacheTaxonomy.section.byId(sectionId))?.boardId ?? archivedBoardId;
  const boardMembers = useAtomValue(boardMemberSelectors.asMap(boardId));
  // An ID without a member yields an empty array, which `flatMap` drops. The result is a new
  // array, so sorting leaves `owners` alone.
  return { boardId, members: owners.flatMap((id) => boardMembers.get(id) ?? []).sort(compareMemberNames) };
}
