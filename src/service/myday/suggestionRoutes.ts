import { TZDate } from '@date-fns/tz';
import { addDays, format, parse, set, startOfDay } from 'date-fns';
import { z } from 'zod';
import { isTimeZone } from '../dates/isTimeZone';
import { MyDayEntryStatus, MyDayObjectType, MyDayVisibility } from '../kinds/enums';
import { keyOf, type RecordData } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { LIVE, REMOVED, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { getSuggestionCauses, type SuggestionCauses } from './suggestionCauses';

const MAX_SUGGESTIONS = 30;

interface Suggestion {
  readonly referencedObjectId: string;
  readonly referencedObjectType: MyDayObjectType;
  /** The reason for the suggestion, which is shown to the user. */
  readonly cause: string;
  readonly shortcuts: readonly ('from_yesterday' | 'due_today')[];
}

/** A task or card that is overdue, or due today or tomorrow. */
interface DueItem extends Pick<Suggestion, 'referencedObjectId' | 'referencedObjectType'> {
  readonly time: number;
}

/** The start of each day in the user's time zone. */
interface Days {
  readonly today: TZDate;
  readonly tomorrow: Date;
  readonly afterTomorrow: Date;
}

/** My Day suggestions: yesterday's unfinished entries, then what is due today, overdue and due tomorrow. */
export function addSuggestionRoutes({ routes, database }: Service): void {
  /** The time zone is that of the page, because the stored one may be missing or that of another device. */
  const Page = z.object({
    language: z.string().default('en'),
    timezone: z.string().refine(isTimeZone).optional().catch(undefined),
  });

  routes.signedIn('GET', '/me/my_day/suggestions', Page, ({ language, timezone }, changes, { user }) => {
    const causes = getSuggestionCauses(language);
    const { data } = changes.get('user', user);
    const { myDayConfig, myDaySuggestionFilters } = data;
    const today = startOfDay(new TZDate(changes.time, timezone ?? String(data.timezone ?? 'UTC')));
    const days = {
      today,
      tomorrow: addDays(today, 1),
      afterTomorrow: addDays(today, 2),
    };
    const filters = (myDaySuggestionFilters ?? {}) as Filters;
    const lastReset = findLastReset(today, changes.time, myDayConfig);
    const due = [...dueTasks(user, days, filters), ...dueCards(user, days)];
    const suggestions = [
      ...unfinishedYesterday(user, lastReset, causes),
      ...sortByUrgency(due, days).map((item) => suggestDue(item, days, causes)),
    ];
    // An object keeps its first cause, and belongs to the shortcuts of all its causes.
    const merged = new Map<string, Suggestion>();
    for (const suggestion of suggestions) {
      const first = merged.get(suggestion.referencedObjectId) ?? suggestion;
      const shortcuts = [...new Set([...first.shortcuts, ...suggestion.shortcuts])];
      merged.set(suggestion.referencedObjectId, { ...first, shortcuts });
    }
    return [...merged.values()]
      .filter((found) => !isFilteredOut(changes, found, filters))
      .slice(0, MAX_SUGGESTIONS);
  });

  function unfinishedYesterday(user: string, lastReset: Date, causes: SuggestionCauses): Suggestion[] {
    const previousReset = addDays(lastReset, -1).getTime();
    const rows = database.all<{ data: string }>(
      `SELECT data FROM record WHERE scope = ? AND state IN (${LIVE}, ${REMOVED}) AND changedAt >= ?
       AND kind = 'myDayEntry' AND data ->> 'date' >= ? AND data ->> 'date' < ?
       AND data ->> 'status' = ${MyDayEntryStatus.UNCHECKED}
       AND data ->> 'visibilityStatus' <> ${MyDayVisibility.DISMISSED}
       AND data ->> 'referencedObjectType' IN (${MyDayObjectType.TASK}, ${MyDayObjectType.CARD})`,
      keyOf('user', user),
      previousReset,
      previousReset,
      lastReset.getTime(),
    );
    return rows.map(({ data }) => {
      const { referencedObjectId, referencedObjectType } = JSON.parse(data);
      const cause = causes.planned;
      return { referencedObjectId, referencedObjectType, cause, shortcuts: ['from_yesterday'] };
    });
  }

  /** There may be thousands, so those that the user has excluded must not use up the limit. */
  function dueTasks(user: string, { tomorrow, afterTomorrow }: Days, filters: Filters): DueItem[] {
    const rows = database.all<{ id: string; time: number }>(
      `SELECT data ->> 'id' AS id, data ->> 'dueDate' AS time FROM record
       WHERE scope = ? AND state = ${LIVE} AND kind = 'task' AND data ->> 'status' = 'UNCHECKED'
       AND data ->> 'dueDate' > 0 AND data ->> 'dueDate' < ?
       AND data ->> 'id' NOT IN (SELECT value FROM json_each(?))
       AND data ->> 'categoryId' NOT IN (SELECT value FROM json_each(?))
       ORDER BY time >= ?, time DESC LIMIT ?`,
      keyOf('user', user),
      afterTomorrow.getTime(),
      JSON.stringify(filters.task ?? []),
      JSON.stringify(filters.category ?? []),
      tomorrow.getTime(),
      MAX_SUGGESTIONS,
    );
    const referencedObjectType = MyDayObjectType.TASK;
    return rows.map(({ id, time }) => ({ referencedObjectId: id, referencedObjectType, time }));
  }

  function dueCards(user: string, days: Days): DueItem[] {
    const rows = database.all<{ id: string; dueDate: string }>(
      `SELECT r.data ->> 'id' AS id, r.data ->> 'dueDate' AS dueDate
       FROM access a CROSS JOIN record r ON r.scope = a.scope AND r.state = ${LIVE}
       WHERE a.user = ?1 AND a.scope LIKE 'board/%' AND r.kind = 'card' AND r.data ->> 'isChecked' = 0
       AND r.data ->> 'dueDate' < ?2 AND instr(r.data -> 'owners', json_quote(?1)) > 0`,
      user,
      // Times are stored in UTC, where the user's tomorrow may end on the next day.
      format(addDays(days.afterTomorrow, 1), 'yyyy-MM-dd'),
    );
    const items = rows.map(({ id, dueDate }) => ({
      referencedObjectId: id,
      referencedObjectType: MyDayObjectType.CARD,
      time: dueDate.includes('T')
        ? Date.parse(`${dueDate.replace('Z', '')}Z`)
        : midnightOf(dueDate, days).getTime(),
    }));
    return items.filter(({ time }) => time < days.afterTomorrow.getTime());
  }
}

/** What is due today comes first, then what is overdue, starting with the latest, and then tomorrow's. */
function sortByUrgency(items: readonly DueItem[], { today, tomorrow }: Days): DueItem[] {
  const [start, end] = [today.getTime(), tomorrow.getTime()];
  const rank = ({ time }: DueItem) => (time >= end ? 2 : time < start ? 1 : 0);
  return items.toSorted((a, b) => rank(a) - rank(b) || (rank(a) === 1 ? b.time - a.time : a.time - b.time));
}

/** Returns when the user's current My Day began. The reset time is stored as "HHmm". */
function findLastReset(today: Date, now: number, myDayConfig: unknown): Date {
  const stored = String((myDayConfig as RecordData | null | undefined)?.myDayResetHourOfDay);
  const [, hours = 0, minutes = 0] = /^([01]\d|2[0-3])([0-5]\d)$/.exec(stored)?.map(Number) ?? [];
  const reset = set(today, { hours, minutes });
  return reset.getTime() <= now ? reset : addDays(reset, -1);
}

function midnightOf(day: string, { today }: Days): Date {
  // The TZDate constructor would parse a string in the machine's time zone.
  return parse(day, 'yyyy-MM-dd', today);
}

function suggestDue(
  { time, ...suggestion }: DueItem,
  { today, tomorrow }: Days,
  causes: SuggestionCauses,
): Suggestion {
  const dueDate = new TZDate(time, today.timeZone);
  if (dueDate >= tomorrow) return { ...suggestion, cause: causes.tomorrow, shortcuts: [] };
  if (dueDate >= today) return { ...suggestion, cause: causes.today, shortcuts: ['due_today'] };
  return { ...suggestion, cause: causes.getOverdue(dueDate, dueDate >= addDays(today, -6)), shortcuts: [] };
}

/** The IDs that the user has excluded from suggestions, by record kind. */
type Filters = Readonly<
  Partial<Record<'task' | 'category' | 'card' | 'board' | 'section' | 'tag', readonly string[]>>
>;

function isFilteredOut(changes: RecordChanges, found: Suggestion, filters: Filters): boolean {
  const isCard = found.referencedObjectType === MyDayObjectType.CARD;
  const record: StoredRecord | null = changes.find(isCard ? 'card' : 'task', found.referencedObjectId);
  // An entry of yesterday may name a task or card that has been deleted since, or that never arrived.
  if (record?.state !== LIVE) return true;
  const { data } = record;
  const has = (kind: keyof Filters, id: unknown) => filters[kind]?.includes(String(id)) ?? false;
  if (!isCard) return has('task', data.id) || has('category', data.categoryId);
  const board = record.scope.slice('board/'.length);
  // A colleague may have completed it since yesterday.
  if (data.isChecked) return true;
  const isTagged = (data.tags as readonly string[]).some((tag) => has('tag', tag));
  return has('card', data.id) || has('section', data.sectionId) || has('board', board) || isTagged;
}
