import { useAtomValue } from 'jotai';
import { boardMemberSelectors } from '../../data/members/memberSelectors';
import { cacheTaxonomy } from '../../data/store/cacheTaxonomy';
import { compareMemberNames, type Person } from '../members/memberSearch';

/** Returns the owners who are still members of the section's board, sorted by name. */
export function useAssignedMembers(
  sectionId: string,
  owners: readonly string[],
): { boardId: string | null; members: Person[] } {
  const boardId = useAtomValue(cacheTaxonomy.section.byId(sectionId))?.boardId ?? null;
  const boardMembers = useAtomValue(boardMemberSelectors.asMap(boardId));
  return { boardId, members: owners.flatMap((id) => boardMembers.get(id) ?? []).sort(compareMemberNames) };
}
