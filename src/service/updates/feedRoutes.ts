import { sumBy } from 'es-toolkit';
import { z } from 'zod';
import { levelOf, requireBoard } from '../boards/access';
import { ErrorCode } from '../http/ErrorCode';
import { forbidden, notFound, ServiceError } from '../http/ServiceError';
import { CardStatus } from '../kinds/enums';
import { id } from '../kinds/RecordKind';
import { MAX_TEXT_LENGTH } from '../kinds/texts';
import { mailCsv } from '../mail/mailCsv';
import type { Service } from '../Service';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { ActivityItem } from './ActivityItem';
import { addComment } from './addComment';
import { PageQuery } from './UpdateLog';

/** Routes for the activity feeds of cards and boards, including comments. */
export function addFeedRoutes(service: Service): void {
  const { routes, updates } = service;

  const CardFeed = PageQuery.extend({ cardId: id, chatOnly: z.stringbool().default(false) });
  routes.signedIn('GET', '/me/updates/card/:cardId', CardFeed, ({ cardId, chatOnly, ...page }, changes) =>
    updates.readCard(changes, requireFeedCard(service, changes, cardId), page, chatOnly),
  );

  const content = z.array(ActivityItem).min(1).refine(hasValidLength);
  const Comment = z.object({ cardId: id, content, commentId: id.optional() });
  routes.signedIn('POST', '/me/updates/card/:cardId/comment', Comment, (comment, changes) => {
    const { cardId, content, commentId } = comment;
    const card = requireFeedCard(service, changes, cardId);
    // A client repeats a request whose response it has not received.
    const existing = commentId && updates.findComment(changes, card, commentId);
    return existing || addComment(updates, changes, card, content, commentId);
  });

  const BoardFeed = PageQuery.extend({ boardId: id });
  routes.signedIn('GET', '/me/updates/board/:boardId', BoardFeed, ({ boardId, ...page }, changes) =>
    updates.readBoard(changes, requireBoard(changes, boardId), page),
  );

  routes.signedIn(
    'GET',
    '/me/updates/board/:boardId/export',
    z.object({ boardId: id }),
    ({ boardId }, changes) => {
      const board = requireBoard(changes, boardId);
      const rows = updates.readAllOfBoard(changes, board).map(({ creationDate, text, quoteText }) => [
        new Date(creationDate),
        [text, quoteText ?? []]
          .map((items) => items.map((item) => item.text).join(''))
          .filter(Boolean)
          .join(': '),
      ]);
      mailCsv(service, changes, `Activity of ${board.data.name}`, [['Date', 'Activity'], ...rows]);
    },
  );
}

function hasValidLength(content: readonly ActivityItem[]): boolean {
  return sumBy(content, ({ text }) => text.length) <= MAX_TEXT_LENGTH;
}

/**
 * A card created offline may not be synced yet, so an unknown card has its own error code. A card that has moved
 * to another board took its feed along, and the client may not know of the move yet.
 */
function requireFeedCard({ movedCards }: Service, changes: RecordChanges, cardId: string): StoredRecord {
  const known = changes.find('card', cardId);
  if (!known) throw new ServiceError(404, 'The card has not been synced yet', ErrorCode.CARD_NOT_SYNCED_YET);
  const card = movedCards.findSuccessor(changes, known) ?? known;
  if (levelOf(changes, card) === null) throw forbidden();
  if (card.data.status === CardStatus.DELETED) throw notFound('card');
  return card;
}
