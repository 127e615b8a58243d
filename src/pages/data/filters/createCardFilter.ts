/*
 * Turns the parsed card filters into predicates on cards. Each factory captures its part of the
 * state, and `all` joins the results with a logical AND, so a filter without a selection has to
 * accept every card. The state and `now` are fixed at creation, so callers need a new predicate
 * when either changes.
 */
import type { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import type { CardPredicate } from './CardPredicate';
import { createCustomFieldsFilter } from './createCustomFieldsFilter';
import { createRangeFilter } from './createRangeFilter';
import type { ReadonlyCardFilterState } from './FilterState';
import { getDateFilterRange } from './getDateFilterRange';
import { matchesDoneFilter } from './matchesDoneFilter';

function all(predicates: readonly CardPredicate[]): CardPredicate {
  // Stops at the first predicate that fails. An empty list accepts every card.
  return (card, context) => predicates.every((predicate) => predicate(card, context));
}

/** Returns a predicate that applies all of the view's filters except those on custom fields. */
export function createCardFilter(state: ReadonlyCardFilterState, now: number): CardPredicate {
  return all([createAssigneeFilter(state), createTimeTrackerCardFilter(state, now)]);
}

export function createCardWithCustomFieldsFilter(
  state: ReadonlyCardFilterState,
  customFieldsById: ReadonlyMap<string, CustomFieldRecord>,
  now: number,
): CardPredicate {
  return all([createCardFilter(state, now), ...createCustomFieldsFilter(state, customFieldsById, now)]);
}

/** Applies every filter except the assignee filter, because time reports filter by user themselves. */
export function createTimeTrackerCardFilter(state: ReadonlyCardFilterState, now: number): CardPredicate {
  return all([
    createDoneFilter(state),
    createChatFilter(state),
    createSectionFilter(state),
    createDueDateFilter(state, now),
    createTagsFilter(state),
  ]);
}

export function createDoneFilter({ payload: { done } }: ReadonlyCardFilterState): CardPredicate {
  return ({ isChecked }) => matchesDoneFilter(done, Boolean(isChecked));
}

export function createChatFilter({ payload: { chat } }: ReadonlyCardFilterState): CardPredicate {
  const [isUnread, isMentioned] = [chat.includes('unread'), chat.includes('mentions')];
  // With both options selected a card must satisfy both, whereas several assignees, sections or
  // tags are alternatives. A mention count of 0 or undefined fails "mentions".
  return ({ hasUnreadActivity, unreadChatMentionCount }) =>
    (!isUnread || Boolean(hasUnreadActivity)) && (!isMentioned || Boolean(unreadChatMentionCount));
}

export function createAssigneeFilter({
  payload: { assignees },
  meta,
}: ReadonlyCardFilterState): CardPredicate {
  return ({ owners }) => {
    if (assignees.size === 0) return true;
    // The placeholder only counts for cards without owners. With "unassigned" and "bob" selected,
    // a card owned by "ann" fails and one with no owners passes.
    return owners?.length
      ? owners.some((id) => assignees.has(id))
      : assignees.has(meta.unassignedParamValueName);
  };
}

export function createSectionFilter({ payload: { sections } }: ReadonlyCardFilterState): CardPredicate {
  return ({ sectionId }) => sections.size === 0 || sections.has(sectionId);
}

export function createTagsFilter({ payload, meta }: ReadonlyCardFilterState): CardPredicate {
  const untagged = meta.untaggedParamValueName;
  // The default lets callers omit the context; board-specific placeholders then match nothing.
  return ({ tags }, { boardId } = {}) => {
    if (payload.tags.size === 0) return true;
    if (tags?.length) return tags.some((id) => payload.tags.has(id));
    // For an untagged card on board "b1", the selection "untagged_b1" matches and "untagged_b2"
    // doesn't.
    return payload.tags.has(untagged) || (boardId != null && payload.tags.has(`${untagged}_${boardId}`));
  };
}

export function createDueDateFilter(
  { payload: { dueDate: filter } }: ReadonlyCardFilterState,
  now: number,
): CardPredicate {
  if (!filter) return () => true;
  const range = getDateFilterRange(filter, now);
  // A card that has begun isn't overdue before its due date.
  const onlyDue = filter.onlyDue || (filter.type === 'preset' && filter.value === 'overdue');
  // A filter without a range, such as "noDate", accepts only cards that have no due date.
  return range ? createRangeFilter(...range, Boolean(onlyDue)) : ({ dueDate }) => (dueDate ?? null) === null;
}
