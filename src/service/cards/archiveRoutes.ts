import { difference, orderBy } from 'es-toolkit';
import { z } from 'zod';
import { requireBoard } from '../boards/access';
import { notFound } from '../http/ServiceError';
import { CardStatus, SectionStatus } from '../kinds/enums';
import { id } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { byPosition } from '../storage/positions';
import { isRemoved, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { requireBoardRecord } from './cardRoutes';
import { changesCards } from './findArchivedWith';
import { findFirstSection } from './findFirstSection';

const Query = z.object({
  boardId: id,
  pageSize: z.coerce.number().int().min(1).max(100).default(20),
  before: z.coerce.number().default(Number.MAX_SAFE_INTEGER),
  search: z.string().default(''),
});

/** Routes for listing and restoring archived cards and sections, and for deleting cards. */
export function addArchiveRoutes({ routes, reader }: Service): void {
  routes.signedIn('GET', '/me/cards/archive', Query, (query, changes, { user }) => {
    const page = readPage(changes, 'card', query);
    const read = (records: readonly StoredRecord[]) =>
      records.map(({ key, data }) => reader.readRecord(user, key)?.data ?? data);
    const data = page.data.map((card) => {
      const cardChecklist = changes.childrenOf(card, 'cardChecklist');
      return {
        ...reader.read(user, 'card', card.id),
        // Clients don't have what belongs to an archived card in their store.
        cardChecklist: read(cardChecklist),
        checklistItem: read(cardChecklist.flatMap((list) => changes.childrenOf(list, 'checklistItem'))),
        cardAttachment: read(changes.childrenOf(card, 'cardAttachment')),
        customFieldValue: read(changes.childrenOf(card, 'customFieldValue')),
      };
    });
    return { ...page, data };
  });

  routes.signedIn('GET', '/me/sections/archive', Query, (query, changes) => {
    const page = readPage(changes, 'section', query);
    const data = page.data.map((section) => {
      const { id, name, creationDate } = section.data;
      return {
        id,
        name,
        creationDate,
        cardCount: changes.removedChildrenOf(section, 'card').filter(isArchived).length,
      };
    });
    return { ...page, data };
  });

  routes.signedIn('POST', '/me/cards/restore', z.object({ cardId: id }), ({ cardId }, changes, { user }) => {
    const card = requireBoardRecord(changes, 'card', cardId, 'archive_card');
    if (isRemoved(card) && !isArchived(card)) throw notFound('card');
    const section = changes.find('section', card.data.sectionId);
    const sectionId = section && !isRemoved(section) ? section.id : findFirstSection(changes, card.scope)?.id;
    changes.set(card, { status: CardStatus.ACTIVE, ...(sectionId && { sectionId }) });
    return () => reader.read(user, 'card', cardId);
  });

  routes.signedIn('POST', '/me/cards/delete', z.object({ cardId: id }), ({ cardId }, changes) =>
    changes.remove(requireBoardRecord(changes, 'card', cardId, 'delete_card')),
  );

  routes.signedIn('POST', '/me/sections/restore', z.object({ sectionId: id }), ({ sectionId }, changes) => {
    const section = requireBoardRecord(changes, 'section', sectionId, 'edit_board');
    if (changesCards(changes, section)) requireBoardRecord(changes, 'section', sectionId, 'archive_card');
    changes.set(section, { status: SectionStatus.ACTIVE });
  });
}

function isArchived({ kind, data }: StoredRecord): boolean {
  return data.status === (kind === 'section' ? SectionStatus.ARCHIVED : CardStatus.ARCHIVED);
}

/**
 * Returns one page. A client continues with the records created before the last one, so pages are in the order of
 * creation, and records with the same creation date stay on the same page, even if that exceeds the page size. The
 * first page begins with what was archived last, whenever it was created, because that is what most people look for.
 * Clients drop the records that a later page repeats.
 */
function readPage(changes: RecordChanges, kind: 'card' | 'section', query: z.output<typeof Query>) {
  const board = requireBoard(changes, query.boardId, 'view_archive');
  const search = query.search.toLowerCase();
  const archived = orderBy(
    changes
      .removedInScope(board.key, kind)
      .filter((record) => isArchived(record) && String(record.data.name).toLowerCase().includes(search))
      // The cards of a section that were archived together keep their order.
      .sort(byPosition),
    [({ data }) => Number(data.statusUpdateTime)],
    ['desc'],
  );
  const found = orderBy(
    archived.filter((record) => dateOf(record) < query.before),
    [dateOf],
    ['desc'],
  );
  const last = found[query.pageSize - 1];
  const data = last ? found.filter((record) => dateOf(record) >= dateOf(last)) : found;
  const isLastPage = data.length === found.length;
  if (found.length < archived.length) return { data, is_last_page: isLastPage };
  if (isLastPage) return { data: archived, is_last_page: true };
  // The client reads from the last record where the next page begins.
  const end = data.slice(-1);
  const latest = difference(archived, end).slice(0, query.pageSize);
  return { data: [...latest, ...difference(data, [...latest, ...end]), ...end], is_last_page: false };
}

function dateOf({ data }: StoredRecord): number {
  return Number(data.creationDate);
}
