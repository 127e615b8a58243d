import { CustomViewType } from '../../../../model/enums/CustomViewType';
import type { CustomViewCardEntry, CustomViewGroup, CustomViewMember } from '../CustomViewGroup';
import { getCustomViewMetadata } from '../CustomViewMetadata';
import { createDueDateSortKey } from '../customViews';
import { type GroupingInput, listCardEntries, sortByKey } from './GroupingInput';
import { getDueDateIntervals } from './getDueDateIntervals';

/**
 * Returns one column for each member, even an empty one, and then one for cards that none of them is assigned to, if
 * any.
 */
export function groupByPeople(input: GroupingInput): CustomViewGroup[] {
  return groupEntriesByPeople(input, sortByKey(listCardEntries(input), createDueDateSortKey()));
}

/** The columns keep the order of `entries`. */
export function groupEntriesByPeople(
  { members, unassignedParamName }: Pick<GroupingInput, 'members' | 'unassignedParamName'>,
  entries: readonly CustomViewCardEntry[],
): CustomViewGroup[] {
  const unassigned: CustomViewCardEntry[] = [];
  const byOwner = new Map(Array.from(members.keys(), (id) => [id, [] as CustomViewCardEntry[]]));
  for (const entry of entries) {
    // A card may still have owners who have left the board.
    const columns = [...new Set(entry.card.owners)].flatMap((id) => {
      const column = byOwner.get(id);
      return column ? [column] : [];
    });
    if (columns.length === 0) unassigned.push(entry);
    for (const column of columns) column.push(entry);
  }
  const groups = [...members.values()].sort(compareMembers).map((member): CustomViewGroup => {
    const id = member.publicUserId;
    return { id, heading: { type: CustomViewType.PEOPLE, member }, cards: byOwner.get(id) ?? [] };
  });
  if (unassigned.length > 0) {
    const heading = { type: CustomViewType.PEOPLE, member: null } as const;
    groups.push({ id: unassignedParamName, heading, cards: unassigned });
  }
  return groups;
}

function compareMembers(a: CustomViewMember, b: CustomViewMember): number {
  const [first, second] = [a.name || a.email, b.name || b.email];
  return first < second ? -1 : Number(first > second);
}

/** Returns one column for each period. Overdue cards and cards without a due date are in none of them. */
export function groupByDueDate(input: GroupingInput): CustomViewGroup[] {
  const duration = getCustomViewMetadata(input.customView)?.duration;
  if (!duration) return [];
  const columns = getDueDateIntervals({ ...input, duration }).map((interval) => ({
    interval,
    cards: [] as CustomViewCardEntry[],
  }));
  const getDueDate = createDueDateSortKey();
  for (const entry of sortByKey(listCardEntries(input), getDueDate)) {
    const due = getDueDate(entry);
    columns.find(({ interval: { from, to } }) => due >= from && due < to)?.cards.push(entry);
  }
  return columns.map(({ interval, cards }) => ({
    id: `${interval.from}-${interval.to}`,
    heading: { type: CustomViewType.DUE_DATE, interval },
    cards,
  }));
}

/** Returns one column for each chosen section. */
export function groupByBoardsAndSections(input: GroupingInput): CustomViewGroup[] {
  const chosen = new Set(getCustomViewMetadata(input.customView)?.sectionsIds);
  return input.boards.flatMap((board) =>
    (input.sections.get(board.id) ?? [])
      .filter(({ id }) => chosen.has(id))
      .map((section) => ({
        id: section.id,
        heading: { type: CustomViewType.BOARDS_AND_SECTIONS, board, section } as const,
        cards: (input.cards.get(section.id) ?? []).map((card) => ({ id: card.id, board, section, card })),
      })),
  );
}
