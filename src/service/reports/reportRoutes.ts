/*
 * Answers report requests in two ways. The plain POST routes start a job and return its ID, with
 * which the client then asks the background task route for the result. The export routes read the
 * records within the request and mail them as CSV. Both ways share `findCompleted` and
 * `listTimeEntries`, so a report and its export select records by the same rules.
 */
import { TZDate } from '@date-fns/tz';
import { format } from 'date-fns';
import { z } from 'zod';
import { requireBoard } from '../boards/access';
import { notFound } from '../http/ServiceError';
import { CardStatus } from '../kinds/enums';
import { id, type KindName, type RecordData } from '../kinds/RecordKind';
import { mailCsv } from '../mail/mailCsv';
import type { Service } from '../Service';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { readTimesheet } from '../time/readTimesheet';

/**
 * The client is told the same timeout that `tasks.start` receives, so the two can't drift apart.
 */
const JOB_TIMING = { polling_interval: 1, total_timeout: 10 };

/** Reports of completed cards and tracked time across several boards. */
export function addReportRoutes(service: Service): void {
  const { routes, records, reader, tasks, timeLog, movedCards } = service;

  const Since = z.object({ boardIds: z.array(id), after: z.coerce.number() });
  const Between = Since.extend({ before: z.coerce.number() });

  routes.signedIn('POST', '/me/custom_views/completed_tasks', Since, (input, changes, caller) => {
    // The boards are looked up in the request rather than in the job, so that an error from
    // `requireBoard` fails this request at once.
    const boards = input.boardIds.map((boardId) => requireBoard(changes, boardId));
    // The job opens a write of its own and reads through `jobChanges`, because it must not depend
    // on the request's `changes` still being usable.
    const work = () => records.write(caller, (jobChanges) => readCompleted(jobChanges, boards, input.after));
    return { task_id: tasks.start(caller.user, JOB_TIMING.total_timeout, work), ...JOB_TIMING };
  });

  routes.signedIn('POST', '/me/custom_views/time_tracking', Between, (input, changes, caller) => {
    const boards = input.boardIds.map((boardId) => requireBoard(changes, boardId));
    const work = () =>
      records.write(caller, (jobChanges) => readTimesheet(jobChanges, listTimeEntries(boards, input)));
    return { task_id: tasks.start(caller.user, JOB_TIMING.total_timeout, work), ...JOB_TIMING };
  });

  routes.open('GET', '/me/background_tasks/:id', z.object({ id: z.string() }), ({ id }, context) => {
    const result = tasks.getResult(routes.callerOf(context).user, id);
    if (result === undefined) throw notFound('job result');
    return result;
  });

  const CompletedExport = Since.extend({ viewType: z.enum(['PEOPLE', 'DUE_DATE']) });
  routes.signedIn('POST', '/me/custom_views/completed_tasks/export', CompletedExport, (input, changes) => {
    const boards = input.boardIds.map((boardId) => requireBoard(changes, boardId));
    const toDay = createDayFormatter(changes);
    const cards = findCompleted(changes, boards, input.after);
    cards.sort((a, b) => Number(b.data.isCheckedUpdateTime) - Number(a.data.isCheckedUpdateTime));
    const rows = cards.map(({ data }) => [
      data.name,
      joinNames(changes, data.owners as readonly string[]),
      readDueDate(data.dueDate),
      toDay(data.isCheckedUpdateTime),
    ]);
    // Sorting is stable, so rows with the same assignees keep the order from above, with the
    // latest completion first.
    if (input.viewType === 'PEOPLE') rows.sort((a, b) => String(a[1]).localeCompare(String(b[1])));
    mailCsv(service, changes, 'Completed tasks', [['Task', 'Assignees', 'Due date', 'Completed'], ...rows]);
  });

  const TimeExport = Between.extend({ viewType: z.enum(['PEOPLE', 'CARD']) });
  routes.signedIn('POST', '/me/custom_views/time_tracking/export', TimeExport, (input, changes) => {
    const boards = input.boardIds.map((boardId) => requireBoard(changes, boardId));
    const toDay = createDayFormatter(changes);
    // Entries are listed one board at a time, because each row needs the name of its board.
    const rows = boards.flatMap((board) =>
      listTimeEntries([board], input).map(({ cardId, publicUserId, startTime, stopTime }) => [
        changes.find('card', cardId)?.data.name,
        board.data.name,
        joinNames(changes, [publicUserId]),
        toDay(startTime),
        formatDuration(Number(stopTime) - startTime),
      ]),
    );
    // These are positions in the rows above, 2 for the person and 0 for the task, so they must
    // change if a column moves.
    const column = input.viewType === 'PEOPLE' ? 2 : 0;
    rows.sort((a, b) => String(a[column]).localeCompare(String(b[column])));
    mailCsv(service, changes, 'Tracked time', [['Task', 'Board', 'Person', 'Day', 'Time'], ...rows]);
  });

  function listTimeEntries(boards: readonly StoredRecord[], { after, before }: z.output<typeof Between>) {
    return boards.flatMap((board) => timeLog.ofBoard(board, after, before));
  }

  /** Includes archived cards, but not deleted ones. */
  function findCompleted(
    changes: RecordChanges,
    boards: readonly StoredRecord[],
    after: number,
  ): StoredRecord[] {
    // The second list adds cards that have left the live scope, and the filter then drops the
    // deleted ones among them.
    return boards
      .flatMap(({ key }) => [...changes.inScope(key, 'card'), ...changes.removedInScope(key, 'card')])
      .filter(({ data }) => data.isChecked && data.status !== CardStatus.DELETED)
      .map((card) => {
        // The time goes on a copy, so the stored record stays unchanged. It has to be set before
        // the last filter, which compares it with `after`. A card without a time gives NaN there
        // and is left out.
        const isCheckedUpdateTime = findCompletionTime(changes, card);
        return { ...card, data: { ...card.data, isCheckedUpdateTime } };
      })
      .filter(({ data }) => Number(data.isCheckedUpdateTime) >= after);
  }

  /** A card that was completed before it moved to another board is a new record there. */
  function findCompletionTime(changes: RecordChanges, card: StoredRecord): unknown {
    const lives = [card, ...movedCards.findFormers(changes, card)];
    // The card itself is tried first, then its former records. If the card has no `isChecked`
    // stamp but a former record has one, the time comes from that record. If none has a stamp, the
    // last in the list decides.
    const completed = lives.find(({ stamps }) => stamps.isChecked) ?? lives.at(-1);
    return completed?.data.isCheckedUpdateTime;
  }

  function readCompleted(changes: RecordChanges, boards: readonly StoredRecord[], after: number): object {
    const cards = findCompleted(changes, boards, after);
    // Needed in two steps for checklist items, whose parents are the checklists and not the cards.
    const childrenOfAll = (parents: readonly StoredRecord[], kind: KindName) =>
      parents.flatMap((parent) => changes.childrenOf(parent, kind));
    const checklists = childrenOfAll(cards, 'cardChecklist');
    // Prefers the record as `reader` returns it for this user, and falls back to the stored data.
    // The result has the same length and order as `found`.
    const read = (found: readonly StoredRecord[]): RecordData[] =>
      found.map(({ key, data }) => reader.readRecord(changes.user ?? '', key)?.data ?? data);
    // Because `read` keeps the order, `index` leads back to the right card. Its completion time is
    // set again, since `read` fetches by key and knows nothing of the time found in a former
    // record.
    return {
      cards: read(cards).map((data, index) => ({
        ...data,
        isCheckedUpdateTime: cards[index]?.data.isCheckedUpdateTime,
      })),
      card_checklists: read(checklists),
      card_checklist_items: read(childrenOfAll(checklists, 'checklistItem')),
      card_attachments: read(childrenOfAll(cards, 'cardAttachment')),
      custom_field_values: read(childrenOfAll(cards, 'customFieldValue')),
    };
  }
}

function joinNames(changes: RecordChanges, users: readonly string[]): string {
  // A user who isn't found or has no name appears as the bare ID, and an empty list gives an empty
  // cell.
  return users.map((user) => String(changes.find('user', user)?.data.name ?? user)).join(', ');
}

/** Returns a function that formats a timestamp as a day in the caller's time zone. */
function createDayFormatter(changes: RecordChanges): (time: unknown) => string {
  const timezone = String(changes.get('user', changes.user).data.timezone ?? 'UTC');
  return (time) => format(new TZDate(Number(time), timezone), 'yyyy-MM-dd');
}

/** Returns a date without a time of day as it is, because it is the same day in every time zone. */
function readDueDate(dueDate: unknown): unknown {
  const text = String(dueDate ?? '');
  // A time of day is read as UTC with or without the `Z`: `2027-03-01T09:00` and
  // `2027-03-01T09:00Z` give the same moment. A missing date becomes empty text.
  return text.includes('T') ? new Date(`${text.replace('Z', '')}Z`) : text;
}

/** Spreadsheets in every language can add up times such as "1:05:00". */
function formatDuration(milliseconds: number): string {
  // Velmo's report also leaves out a second that isn't full.
  const seconds = Math.floor(milliseconds / 1000);
  // For 3,905,999 ms, `seconds` is 3905, which gives 1 hour, 5 minutes and 5 seconds, or
  // "1:05:05". Hours don't wrap at 24, so a long entry can read "25:00:00".
  const [minutes, hours] = [Math.floor(seconds / 60) % 60, Math.floor(seconds / 3600)];
  return [hours, ...[minutes, seconds % 60].map((part) => String(part).padStart(2, '0'))].join(':');
}
