import { addDays, addMonths } from 'date-fns';
import { difference, union } from 'es-toolkit';
import type { RecordData } from '../kinds/RecordKind';
import type { Action } from './automation';

/** Returns the card fields that the action changes. */
export function applyAction(card: RecordData, action: Action, now: number): RecordData {
  const owners = card.owners as readonly string[];
  const tags = card.tags as readonly string[];
  switch (action.type) {
    case 'move_section':
      return { sectionId: action.sectionId };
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
      return { dueDate: addInterval(new Date(now), action.dueInterval).toISOString().slice(0, 10) };
    case 'remove_due_date':
      return { dueDate: null };
    case 'check':
      return { isChecked: true };
  }
}

const DAYS = { same_day: 0, next_day: 1, in_2_days: 2, following_week: 7, in_2_weeks: 14 };

function addInterval(now: Date, interval: keyof typeof DAYS | 'following_month'): Date {
  return interval === 'following_month' ? addMonths(now, 1) : addDays(now, DAYS[interval]);
}
