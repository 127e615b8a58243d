import { ActivityUpdateStatus } from '../../src/model/enums/ActivityUpdateStatus';
import type { ActivityItem, ActivityUpdate } from '../../src/pages/data/activity/ActivityUpdate';
import { createTeamRecords } from './createTeamRecords';

const PAGE_SIZE = 20;

/** One card on the board "Plan", which the signed-in user, Ada, shares with Bob. */
export const FEED_RECORDS = createTeamRecords({ cards: [{ id: 'bowls', name: 'Low bowls' }] });

/** An update by Bob. Its text is "Update <n>" unless `fields` says otherwise, and a higher `n` is newer. */
export function createUpdate(n: number, fields: Partial<ActivityUpdate> = {}): ActivityUpdate {
  return {
    id: `update-${n}`,
    creationDate: 1000 + n,
    creator: { publicUserId: 'bob', name: 'Bob', profilePicture: null },
    text: [{ type: 'text', text: `Update ${n}` }],
    isChat: false,
    status: ActivityUpdateStatus.Active,
    ...fields,
  };
}

export function createUpdates(count: number, fields?: Partial<ActivityUpdate>): ActivityUpdate[] {
  return Array.from({ length: count }, (_, index) => createUpdate(index + 1, fields));
}

/** Pages through updates that are given oldest first, as the service does. */
export function readPage(
  updates: readonly ActivityUpdate[],
  { after, before = Number.MAX_SAFE_INTEGER }: { after?: number | undefined; before?: number | undefined },
) {
  const matches = updates.filter(({ creationDate }) =>
    after ? creationDate > after : creationDate < before,
  );
  const page = after ? matches.slice(0, PAGE_SIZE) : matches.slice(-PAGE_SIZE);
  return { data: page.reverse(), is_last_page: matches.length <= PAGE_SIZE };
}

/** Responds to a page's requests for one feed, which serves as the card's feed and as the notifications. */
export class FakeFeeds {
  smartCards: object[] = [];
  /** Requests whose path matches fail with `failureStatus`. */
  failing: RegExp | null = null;
  failureStatus = 500;
  /** POST requests are answered once this has resolved. */
  postDelay: Promise<unknown> = Promise.resolve();
  readonly posts: { path: string; body: unknown }[] = [];

  constructor(public updates: ActivityUpdate[]) {}

  readonly fetch = async (input: RequestInfo | URL, init?: RequestInit): Promise<Response> => {
    const { pathname: path, searchParams: query } = new URL(String(input));
    if (this.failing?.test(path)) return new Response('', { status: this.failureStatus });
    if (path.endsWith('/smart_cards')) return Response.json(this.smartCards);
    if (!path.startsWith('/me/updates/')) return Response.json({});
    if (init?.method === 'POST')
      return Response.json(await this._post(path, JSON.parse(String(init.body ?? '{}'))));
    const isChatOnly = query.get('chatOnly') === 'true' || query.get('importantOnly') === 'true';
    const updates = this.updates.filter(({ isChat }) => isChat || !isChatOnly);
    return Response.json(
      readPage(updates, { after: Number(query.get('after')), before: Number(query.get('before')) }),
    );
  };

  private async _post(path: string, body: { id?: string; content?: ActivityItem[] }): Promise<object> {
    this.posts.push({ path, body });
    await this.postDelay;
    if (path.endsWith('/clear')) this.updates = [];
    if (path.includes('/invite/')) return { ...this.updates.find(({ id }) => id === body.id), actions: [] };
    if (!body.content) return {};
    const creator = { publicUserId: 'ada', name: 'Ada', profilePicture: null };
    const comment = createUpdate(this.updates.length + 1, { creator, text: body.content, isChat: true });
    this.updates.push(comment);
    return comment;
  }
}
