import { pick } from 'es-toolkit';
import { z } from 'zod';
import { requireBoard } from '../boards/access';
import { notFound } from '../http/ServiceError';
import type { BoardPermission } from '../kinds/permissions';
import { id, keyOf } from '../kinds/RecordKind';
import { text, title } from '../kinds/texts';
import type { Service } from '../Service';
import { positionAfterAll } from '../storage/positions';
import { isRemoved, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { convertTaskToCard } from './convertTaskToCard';
import { copyCard } from './copyCard';
import { moveCard } from './moveCard';

/** Routes for the card operations that clients can't perform through sync. */
export function addCardRoutes(service: Service): void {
  const { routes, reader } = service;

  const Copy = z.object({
    cardId: id,
    targetSectionId: id,
    card: z.object({ id: id.optional(), position: text.nullable(), name: title }),
  });
  routes.signedIn(
    'POST',
    '/me/cards/duplicate',
    Copy,
    ({ cardId, targetSectionId, card }, changes, { user }) => {
      const section = requireTargetSection(changes, targetSectionId);
      const currentId = service.movedCards.findCurrentId(changes, cardId);
      const original = requireBoardRecord(changes, 'card', currentId);
      // A client repeats a request whose response it has not received.
      const existing = changes.find('card', card.id);
      if (existing?.scope === section.scope && !isRemoved(existing))
        return () => reader.read(user, 'card', existing.id);
      const copy = copyCard(changes, original, section, { ...card, id: existing ? undefined : card.id });
      changes.setPersonal(user, copy, pick(changes.personalOf(user, original).data, ['userReminders']));
      return () => reader.read(user, 'card', copy.id);
    },
  );

  const Move = z.object({ cardIds: z.array(id), targetSectionId: id });
  routes.signedIn('POST', '/me/cards/move', Move, ({ cardIds, targetSectionId }, changes, { user }) => {
    const section = requireTargetSection(changes, targetSectionId);
    const moved = cardIds.map((cardId) => {
      // The card may already have moved, by another member's request or by an earlier attempt of this one.
      const currentId = service.movedCards.findCurrentId(changes, cardId);
      const card = requireBoardRecord(changes, 'card', currentId, 'edit_board');
      if (isRemoved(card)) throw notFound('card');
      const position = positionAfterAll(changes.childrenOf(section, 'card'));
      const result = card.scope === section.scope ? card : moveCard(service, changes, card, section);
      changes.set(result, { sectionId: section.id, position });
      return result.id;
    });
    return () => moved.map((cardId) => reader.read(user, 'card', cardId));
  });

  const FromTask = z.object({ taskId: id, sectionId: id, cardId: id });
  routes.signedIn(
    'POST',
    '/me/cards/create_from_task',
    FromTask,
    ({ taskId, sectionId, cardId }, changes, { user }) => {
      const section = requireTargetSection(changes, sectionId);
      // The card already exists if this request is a retry after a lost response.
      if (changes.find('card', cardId)?.scope === section.scope) return;
      const task = changes.get('task', taskId);
      if (task.scope !== keyOf('user', user)) throw notFound('task');
      const position = positionAfterAll(changes.childrenOf(section, 'card'));
      convertTaskToCard(service.movedCards, changes, task, section, { id: cardId, position });
    },
  );

  routes.signedIn('POST', '/me/tags/delete', z.object({ tagId: id }), ({ tagId }, changes) => {
    changes.remove(requireBoardRecord(changes, 'tag', tagId, 'edit_board'));
  });
}

/** Refuses an archived section, because a card in it would be shown neither on the board nor in its archive. */
function requireTargetSection(changes: RecordChanges, id: string): StoredRecord {
  const section = requireBoardRecord(changes, 'section', id, 'edit_board');
  if (isRemoved(section)) throw notFound('section');
  return section;
}

/** Returns a record that belongs to a board, after checking the caller's access with `requireBoard`. */
export function requireBoardRecord(
  changes: RecordChanges,
  kind: 'section' | 'card' | 'tag' | 'customField',
  id: string,
  permission?: BoardPermission,
): StoredRecord {
  const record = changes.get(kind, id);
  requireBoard(changes, record.scope.slice('board/'.length), permission);
  return record;
}
