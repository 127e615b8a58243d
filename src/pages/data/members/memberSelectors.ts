/*
 * Derives the members of a board, as a map and as a sorted list, from the cached board record. One
 * factory builds the same pair of selectors for boards and for grocery boards, and the sorted list
 * reads the map.
 */
import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import type { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import type { Member } from '../../../model/records/Member';
import { authSelectors } from '../account/authSelectors';
import { cacheTaxonomy } from '../store/cacheTaxonomy';

type BoardMember = Member<BoardPermissionLevel>;

/**
 * Undefined when nobody is signed in; then no member with an ID matches and the order is by name
 * alone.
 */
const userIdAtom = atom((get) => get(authSelectors.authState)?.userDetails?.id);

/** Members without a name sort last. */
function compareNames({ name: a }: BoardMember, { name: b }: BoardMember): number {
  // With a missing and b present this gives 1 - 0 = 1, so a goes after b. Two missing names give 0
  // and keep their order.
  if (!a || !b) return Number(!a) - Number(!b);
  return a.toLocaleLowerCase().localeCompare(b.toLocaleLowerCase());
}

function createMemberSelectors(kind: 'board' | 'groceryBoard') {
  const asMap = atomFamily((boardId: string | null) => {
    // A separate atom for the members object lets the map below be rebuilt when that object
    // changes, not on every change to the board.
    const members = atom(
      (get) =>
        get<{ members: Record<string, BoardMember> } | null>(cacheTaxonomy[kind].byId(boardId))?.members,
    );
    // A board that isn't found gives an empty map, so readers need no null check.
    return atom((get): ReadonlyMap<string, BoardMember> => new Map(Object.entries(get(members) ?? {})));
  });
  return {
    asMap,
    /** Sorted with the signed-in user first, then by name. */
    sorted: atomFamily((boardId: string | null) =>
      atom((get) => {
        const boardMembers = get(asMap(boardId));
        const isUser = ({ publicUserId }: BoardMember) => Number(publicUserId === get(userIdAtom));
        const sortedBoardMembers = [...boardMembers.values()].sort(
          (a, b) => isUser(b) - isUser(a) || compareNames(a, b),
        );
        return { boardMembers, sortedBoardMembers };
      }),
    ),
  };
}

export const boardMemberSelectors = createMemberSelectors('board');

export const groceryBoardMemberState = createMemberSelectors('groceryBoard');
