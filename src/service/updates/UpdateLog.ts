import { randomUUID } from 'node:crypto';
import { isEqual } from 'es-toolkit';
import { z } from 'zod';
import { findMemberId } from '../accounts/findUser';
import { membersOf } from '../boards/members';
import type { MovedCards } from '../cards/MovedCards';
import { UpdateStatus } from '../kinds/enums';
import { NO_DEVICE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import type { ServiceDatabase } from '../storage/ServiceDatabase';
import { type ActivityItem, describeComment, userItem } from './ActivityItem';

export interface Update {
  readonly id: string;
  /** Unique within a feed, because clients use it as the paging cursor. */
  readonly creationDate: number;
  readonly creator: {
    readonly publicUserId: string;
    readonly name: unknown;
    readonly profilePicture: unknown;
  };
  readonly text: readonly ActivityItem[];
  readonly quoteText?: readonly ActivityItem[];
  readonly isChat: boolean;
  readonly status: UpdateStatus;
  readonly actions?: readonly { readonly type: string; readonly payload: object }[];
  /** How the user has answered an invite request. */
  readonly inviteAnswer?: InviteAnswer;
}

type InviteAnswer = 'accept' | 'deny';

type UpdateText = Pick<Update, 'text' | 'quoteText' | 'actions'>;

export const PageQuery = z.object({
  pageSize: z.coerce.number().int().min(1).max(100).default(20),
  before: z.coerce.number().optional(),
  after: z.coerce.number().optional(),
});
export type PageQuery = z.output<typeof PageQuery>;

export interface UpdatePage {
  /** Newest first. */
  readonly data: readonly Update[];
  readonly is_last_page: boolean;
}

interface UpdateRow {
  readonly data: string;
  readonly status: UpdateStatus;
}

/** Milliseconds in which a client may still take a date out of the name of a new card. */
const CREATION_TIME = 10_000;

/** Stores the activity feeds of cards and boards, and each user's notifications. */
export class UpdateLog {
  constructor(
    private readonly _database: ServiceDatabase,
    private readonly _movedCards: MovedCards,
    private readonly _onNotification: (user: StoredRecord, update: Update) => void,
  ) {}

  addToCard(
    changes: RecordChanges,
    card: StoredRecord,
    text: readonly ActivityItem[],
    { isChat = false, id }: { isChat?: boolean; id?: string | undefined } = {},
  ): Update {
    const update = createUpdate(changes, { text }, isChat, id);
    this._database.run(
      'INSERT INTO activity (creationDate, board, card, isChat, data) VALUES (?, ?, ?, ?, ?)',
      update.creationDate,
      card.scope,
      card.key,
      Number(isChat),
      JSON.stringify(update),
    );
    return update;
  }

  /** Finds a comment that the acting user has written on the card. */
  findComment(changes: RecordChanges, card: StoredRecord, id: string): Update | undefined {
    const sql = `SELECT data FROM activity
      WHERE card = ? AND data ->> '$.id' = ? AND data ->> '$.creator.publicUserId' = ?`;
    const row = this._database.first<{ data: string }>(sql, card.key, id, changes.user);
    return row && JSON.parse(row.data);
  }

  /** Reassigns the feed of a card that has moved to another board. */
  moveCard(from: StoredRecord, to: StoredRecord): void {
    this._database.run('UPDATE activity SET board = ?, card = ? WHERE card = ?', to.scope, to.key, from.key);
  }

  /**
   * Replaces the text of a card's only entry, if the acting user has just created the card. Returns whether it did.
   */
  amendCreation(changes: RecordChanges, card: StoredRecord, text: readonly ActivityItem[]): boolean {
    const sql = 'SELECT data FROM activity WHERE card = ? LIMIT 2';
    const rows = this._database.all<{ data: string }>(sql, card.key);
    const update: Update | undefined = rows.length === 1 && rows[0] && JSON.parse(rows[0].data);
    const isOwn = update && update.creator.publicUserId === changes.user;
    if (!isOwn || changes.time > update.creationDate + CREATION_TIME) return false;
    const data = JSON.stringify({ ...update, text });
    this._database.run('UPDATE activity SET data = ? WHERE card = ?', data, card.key);
    return true;
  }

  hasFeed(card: StoredRecord): boolean {
    return this._database.first('SELECT 1 FROM activity WHERE card = ? LIMIT 1', card.key) !== undefined;
  }

  countInFeed(card: StoredRecord): number {
    const sql = 'SELECT COUNT(*) AS count FROM activity WHERE card = ?';
    return this._database.first<{ count: number }>(sql, card.key)?.count ?? 0;
  }

  /** Notifies a user, or stores the notification for an invited address until its owner has an account. */
  notify(
    changes: RecordChanges,
    user: string,
    text: UpdateText,
    { isImportant = true, isChat = false } = {},
  ): void {
    const record = changes.find('user', user);
    const isInvited = user.includes('@');
    // Otherwise the account has been deleted.
    if (!record && !isInvited) return;
    const update = createUpdate(changes, text, isChat);
    this._database.run(
      'INSERT INTO notification (creationDate, id, user, isImportant, data) VALUES (?, ?, ?, ?, ?)',
      update.creationDate,
      update.id,
      user,
      Number(isImportant),
      JSON.stringify(update),
    );
    if (!record) return;
    markNotificationsUnread(changes, record);
    this._onNotification(record, update);
  }

  /**
   * Hands the notifications that were stored for an invited address to the user who has it now. Deletes those about
   * cards that the user can't see, for example because they were removed from the board in the meantime, and those from
   * deleted accounts.
   */
  claimNotifications(changes: RecordChanges, address: string, user: string): void {
    const sql = 'SELECT id, data FROM notification WHERE user = ?';
    const claimed = this._database.all<{ id: string; data: string }>(sql, address).filter(({ data }) => {
      const { creator, text }: Update = this._parse(changes, data);
      const card = changes.find('card', text.find(({ type }) => type === 'card')?.id);
      const board = card && changes.findByKey(card.scope);
      // The service itself has no user ID.
      const hasCreator = !creator.publicUserId || changes.find('user', creator.publicUserId) !== null;
      return hasCreator && board && user in membersOf(board.data);
    });
    for (const { id } of claimed)
      this._database.run('UPDATE notification SET user = ? WHERE id = ?', user, id);
    this._database.run('DELETE FROM notification WHERE user = ?', address);
    if (claimed.length > 0) markNotificationsUnread(changes, changes.get('user', user));
  }

  /** Moves everything that has been recorded since `start` back in time, for sample data. */
  backdate(start: number, milliseconds: number): void {
    for (const table of ['activity', 'notification']) {
      // The dates are unique, so an entry whose new date is taken keeps its own.
      this._database.run(
        `UPDATE OR IGNORE ${table} SET creationDate = creationDate - ?,
           data = json_set(data, '$.creationDate', creationDate - ?)
         WHERE creationDate >= ?`,
        milliseconds,
        milliseconds,
        start,
      );
    }
  }

  readCard(changes: RecordChanges, card: StoredRecord, page: PageQuery, isChatOnly: boolean): UpdatePage {
    return this._readPage(
      changes,
      'activity',
      'card = ? AND isChat >= ?',
      [card.key, Number(isChatOnly)],
      page,
    );
  }

  readBoard(changes: RecordChanges, board: StoredRecord, page: PageQuery): UpdatePage {
    const { data, ...rest } = this._readPage(changes, 'activity', 'board = ?', [board.key], page);
    return { ...rest, data: data.map((update) => this._introduceComment(changes, update)) };
  }

  readAllOfBoard(changes: RecordChanges, board: StoredRecord): readonly Update[] {
    const sql = 'SELECT data FROM activity WHERE board = ? ORDER BY creationDate';
    return this._database
      .all<{ data: string }>(sql, board.key)
      .map(({ data }) => this._introduceComment(changes, this._parse(changes, data)));
  }

  /** A card's feed contains only what people wrote. In a board's feed, a comment must also say where it was written. */
  private _introduceComment(changes: RecordChanges, update: Update): Update {
    if (!update.isChat) return update;
    const sql = 'SELECT card FROM activity WHERE creationDate = ?';
    const row = this._database.first<{ card: string }>(sql, update.creationDate);
    const card = row && changes.findByKey(row.card);
    if (!card) return update;
    return {
      ...update,
      text: describeComment(changes, update.creator.publicUserId, card),
      quoteText: update.text,
    };
  }

  readNotifications(
    changes: RecordChanges,
    user: string,
    page: PageQuery,
    isImportantOnly: boolean,
  ): UpdatePage {
    const condition = `user = ? AND isImportant >= ? AND status <> ${UpdateStatus.DELETED}`;
    return this._readPage(changes, 'notification', condition, [user, Number(isImportantOnly)], page);
  }

  findNotification(user: string, id: string): Update | undefined {
    const sql = 'SELECT data, status FROM notification WHERE user = ? AND id = ?';
    const row = this._database.first<UpdateRow>(sql, user, id);
    return row && { ...JSON.parse(row.data), status: row.status };
  }

  setStatus(user: string, id: string, status: UpdateStatus): void {
    this._database.run('UPDATE notification SET status = ? WHERE user = ? AND id = ?', status, user, id);
  }

  /**
   * Deletes the user's latest notification if it says the same and quotes only the beginning of `quote`. A text that
   * was sent while it was still being typed is thus returned once, and not again with every few letters.
   */
  deleteBeginning(changes: RecordChanges, user: string, text: readonly ActivityItem[], quote: string): void {
    const [latest] = this.readNotifications(changes, user, { pageSize: 1 }, false).data;
    const beginning = latest?.quoteText?.[0]?.text;
    if (!latest || !beginning || !quote.startsWith(beginning) || !isEqual(latest.text, text)) return;
    this.setStatus(user, latest.id, UpdateStatus.DELETED);
  }

  /** Deletes the user's notifications, except invite requests that have not been accepted or denied. */
  clear(user: string): void {
    this._database.run(
      `UPDATE notification SET status = ${UpdateStatus.DELETED}
       WHERE user = ? AND instr(coalesce(data ->> 'actions', ''), '"accept_invite_request"') = 0`,
      user,
    );
  }

  /** Whether the admin still has this invite request from the same member in their notifications. */
  hasInviteRequest(admin: string, member: string | null, payload: object): boolean {
    const sql = `SELECT 1 FROM notification
      WHERE user = ? AND status <> ${UpdateStatus.DELETED}
        AND data ->> '$.creator.publicUserId' = ? AND data -> '$.actions[0].payload' = ?`;
    return this._database.first(sql, admin, member, JSON.stringify(payload)) !== undefined;
  }

  /**
   * Marks an invite request as handled and removes its actions, also for the other admins who received it.
   * Returns the user's own notification.
   */
  resolveInviteRequest(user: string, id: string, answer: InviteAnswer): Update | undefined {
    const payload = this.findNotification(user, id)?.actions?.[0]?.payload;
    if (payload) this._settleInviteRequests(`data -> '$.actions[0].payload' = ?`, JSON.stringify(payload));
    const sql = `UPDATE notification SET data = json_set(data, '$.inviteAnswer', ?) WHERE user = ? AND id = ?`;
    this._database.run(sql, answer, user, id);
    return this.findNotification(user, id);
  }

  /** Settles the requests to add somebody to a workspace whom an admin has added without using them. */
  settleInviteRequests(spaceId: string, email: string): void {
    const payload = `data -> '$.actions[0].payload'`;
    const condition = `${payload} ->> 'spaceId' = ? AND lower(${payload} ->> 'email') = ? AND ${payload} ->> 'boardId' IS NULL`;
    this._settleInviteRequests(condition, spaceId, email.toLowerCase());
  }

  private _settleInviteRequests(condition: string, ...values: readonly string[]): void {
    const sql = `UPDATE notification SET data = json_remove(data, '$.actions'),
        status = max(status, ${UpdateStatus.INTERACTED})
      WHERE instr(data, '"accept_invite_request"') AND ${condition}`;
    this._database.run(sql, ...values);
  }

  /**
   * With `after`, returns the oldest entries after that date, so that polling leaves no gap. Otherwise
   * returns the newest entries before `before`.
   */
  private _readPage(
    changes: RecordChanges,
    table: 'activity' | 'notification',
    condition: string,
    values: readonly (string | number)[],
    { pageSize, after, before }: PageQuery,
  ): UpdatePage {
    const status = table === 'notification' ? 'status' : `${UpdateStatus.ACTIVE} AS status`;
    const [range, order] = after ? ['>', 'ASC'] : ['<', 'DESC'];
    const rows = this._database.all<UpdateRow>(
      `SELECT data, ${status} FROM ${table} WHERE ${condition} AND creationDate ${range} ?
       ORDER BY creationDate ${order} LIMIT ?`,
      ...values,
      after || (before ?? Number.MAX_SAFE_INTEGER),
      pageSize + 1,
    );
    const data = rows
      .slice(0, pageSize)
      .map((row) => ({ ...this._parse(changes, row.data), status: row.status }));
    return { data: after ? data.reverse() : data, is_last_page: rows.length <= pageSize };
  }

  /**
   * Parses an update as of now: cards that have moved to another board since have their new IDs, and people their
   * current names and pictures.
   */
  private _parse(changes: RecordChanges, data: string): Update {
    const update = this._parseItems(changes, data);
    const { creator } = update;
    const user = changes.find('user', creator.publicUserId);
    return user ? { ...update, creator: { ...creator, ...getFace(user) } } : update;
  }

  private _parseItems(changes: RecordChanges, data: string): Update {
    const findId = (id: unknown) =>
      this._movedCards.findSuccessor(changes, changes.find('card', id))?.id ?? id;
    return JSON.parse(data, (_, part) => {
      if (part?.type === 'card') return { ...part, id: findId(part.id) };
      if (part?.type === 'user') return this._renameUser(changes, part);
      return part?.card ? { ...part, card: findId(part.card) } : part;
    });
  }

  /** Somebody who had only been invited was called by their e-mail address. Deleted accounts keep their last name. */
  private _renameUser(changes: RecordChanges, item: ActivityItem): ActivityItem {
    const { id = '' } = item;
    const user = id.includes('@') ? findMemberId(this._database, changes, id) : id;
    return changes.find('user', user) ? userItem(changes, user) : item;
  }
}

function markNotificationsUnread(changes: RecordChanges, user: StoredRecord): void {
  changes.set(user, { hasUnreadNotifications: true });
  // Renewed even if the flag was already set, so that a client that has not seen the notification can't clear it.
  user.stamps.hasUnreadNotifications = [changes.time, NO_DEVICE];
  changes.touch(user);
}

function getFace(user: StoredRecord | null) {
  const { name = null, profilePicture = null } = user?.data ?? {};
  return { name, profilePicture };
}

function createUpdate(
  changes: RecordChanges,
  text: UpdateText,
  isChat: boolean,
  id: string = randomUUID(),
): Update {
  return {
    id,
    creationDate: changes.nextTime(),
    creator: { publicUserId: changes.user ?? '', ...getFace(changes.find('user', changes.user)) },
    ...text,
    isChat,
    status: UpdateStatus.ACTIVE,
  };
}
