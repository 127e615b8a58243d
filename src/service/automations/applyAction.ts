/*
 * Works out what a single automation action does to a card, and returns only the fields to change,
 * so the caller has to store them. An empty result means that there is nothing to do. Owners and
 * tags are derived from the card's current values, a new section also needs a position, and due
 * dates are counted from the time of the transaction.
 */
import { TZDate } from '@date-fns/tz';
import { addDays, addMonths, format } from 'date-fns';
import { difference, union } from 'es-toolkit';
import type { RecordData } from '../kinds/RecordKind';
import { byPosition, positionBeforeAll, positionBetween } from '../storage/positions';
import { NO_DEVICE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import type { Action } from './automation';

/** Returns the card fields that the action changes. Intervals start at the current day in `timezone`. */
export function applyAction(
  changes: RecordChanges,
  card: StoredRecord,
  action: Action,
  timezone: string,
): RecordData {
  const owners = card.data.owners as readonly string[];
  const tags = card.data.tags as readonly string[];
  switch (action.type) {
    case 'move_section':
      // A card that is already in the section keeps its position instead of jumping to the top.
      return card.data.sectionId === action.sectionId ? {} : moveToTop(changes, action.sectionId);
    case 'add_owners':
      return { owners: union(owners, action.owners) };
    case 'remove_owners':
      return { owners: difference(owners, action.owners) };
    case 'remove_all_owners':
      return { owners: [] };
    case 'add_tags':
      return { tags: union(tags, action.tags) };
    case 'remove_tags':
      return { tags: difference(tags, action.tags) };
    case 'remove_all_tags':
      return { tags: [] };
    case 'add_due_date':
      // The time zone decides which day it is: at 20:00 UTC on 30 January it is the 31st in Tokyo,
      // so `next_day` gives 1 February.
      return {
        dueDate: format(addInterval(new TZDate(changes.time, timezone), action.dueInterval), 'yyyy-MM-dd'),
      };
    case 'remove_due_date':
      return { dueDate: null };
    case 'check':
      return { isChecked: true };
  }
}

/** Cards that are moved in the same transaction, such as those of an import, keep their order. */
function moveToTop(changes: RecordChanges, sectionId: string): RecordData {
  const cards = changes.childrenOf(changes.get('section', sectionId), 'card').sort(byPosition);
  // Finds the last card that the service itself, not a device, has put into this section in the
  // current transaction. The next card goes right after it: if A and B are moved in turn, A goes
  // before all others and B between A and the former first card.
  const last = cards.findLastIndex(({ stamps: { sectionId: stamp } }) => {
    return stamp?.[0] === changes.time && stamp[1] === NO_DEVICE;
  });
  const [previous, next] = [cards[last]?.data.position, cards[last + 1]?.data.position];
  if (typeof previous !== 'string') return { sectionId, position: positionBeforeAll(cards) };
  return { sectionId, position: positionBetween(previous, typeof next === 'string' ? next : null) };
}

const DAYS = { same_day: 0, next_day: 1, in_2_days: 2, following_week: 7, in_2_weeks: 14 };

function addInterval(now: TZDate, interval: keyof typeof DAYS | 'following_month'): TZDate {
  // Months differ in length, so they have no entry in `DAYS`. `addMonths` stops at the end of a
  // shorter month: 31 January becomes 28 February in 2031.
  return interval === 'following_month' ? addMonths(now, 1) : addDays(now, DAYS[interval]);
}
