import { z } from 'zod';
import { requireBoard } from '../boards/access';
import { membersOf } from '../boards/members';
import { forbidden, notFound } from '../http/ServiceError';
import { id, type RecordData } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import { isRemoved, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { applyAction } from './applyAction';
import { Action, type Automation, findIds, mapIds, Trigger } from './automation';

/** Rules of a board: when something happens to a card, something else is done to it. */
export function addAutomationRoutes({ routes, records, database }: Service): void {
  const automations = new DocumentStore<Automation>(database, 'automation');

  routes.signedIn('GET', '/me/boards/automations', z.object({ boardId: id }), ({ boardId }, changes) => {
    const board = requireBoard(changes, boardId, 'view_automations');
    return automations.list(board.key).map((automation) => list(changes, board, automation));
  });

  const Saved = z.object({
    boardId: id,
    automationId: id,
    trigger: Trigger,
    actions: z.array(Action).min(1),
  });
  routes.signedIn('POST', '/me/boards/automations/save', Saved, (input, changes, { user }) => {
    const board = requireBoard(changes, input.boardId, 'manage_automations');
    const known = automations.find(input.automationId);
    if (known && known.owner !== board.key) throw forbidden();
    const { trigger, actions } = input;
    const names = [trigger.filterConfig, ...actions].flatMap(findIds).flatMap((mentioned) => {
      const name = findName(changes, board, mentioned);
      return name === null ? [] : [[mentioned, name]];
    });
    automations.save(board.key, input.automationId, {
      id: input.automationId,
      creationDate: known?.data.creationDate ?? changes.time,
      publicUserId: user,
      trigger,
      actions,
      names: { ...known?.data.names, ...Object.fromEntries(names) },
    });
  });

  routes.signedIn(
    'POST',
    '/me/boards/automations/delete',
    z.object({ automationId: id }),
    (input, changes) => {
      const known = automations.find(input.automationId);
      if (!known) throw notFound('automation');
      requireBoard(changes, known.owner.slice('board/'.length), 'manage_automations');
      automations.delete(input.automationId);
    },
  );

  // Two automations that answer each other would never end: a card sets them off once in a transaction.
  const done = new WeakMap<RecordChanges, Set<string>>();
  records.onChange('card', (changes, card, before) => {
    const cards = done.get(changes) ?? new Set();
    if (changes.user === null || cards.has(card.key)) return;
    const started = automations
      .list(card.scope)
      .filter(({ trigger }) => hasHappened(trigger, card.data, before));
    if (started.length === 0) return;
    done.set(changes, cards.add(card.key));
    const board = changes.findByKey(card.scope);
    for (const action of started.flatMap(({ actions }) => actions)) {
      const isPossible = findIds(action).every(
        (mentioned) => board && findName(changes, board, mentioned) !== null,
      );
      if (isPossible) changes.set(card, applyAction(card.data, action, changes.time));
    }
  });
}

/** In the form of the list, where each id has a name beside it for the day when its owner is gone. */
function list(
  changes: RecordChanges,
  board: StoredRecord,
  { id, creationDate, publicUserId, trigger, actions, names }: Automation,
): object {
  const withName = (mentioned: string) => ({ id: mentioned, fallback: names[mentioned] ?? '' });
  const mentioned = [trigger.filterConfig, ...actions].flatMap(findIds);
  return {
    id,
    creationDate,
    publicUserId,
    isBroken: mentioned.some((reference) => findName(changes, board, reference) === null),
    type: trigger.type,
    filterConfig: mapIds(trigger.filterConfig, withName),
    handlerConfig: { actions: actions.map((action) => mapIds(action, withName)) },
  };
}

/** Null for what the board does not have, or no longer. */
function findName(changes: RecordChanges, board: StoredRecord, id: string): string | null {
  const member = membersOf(board.data)[id];
  if (member) return member.name || member.email;
  const record = changes.find('section', id) ?? changes.find('tag', id);
  return record?.scope === board.key && !isRemoved(record) ? String(record.data.name) : null;
}

function hasHappened({ type, filterConfig }: Trigger, card: RecordData, before: RecordData): boolean {
  const isAdded = (field: 'owners' | 'tags', wanted: readonly string[]) => {
    const old = (before[field] ?? []) as readonly string[];
    return (card[field] as readonly string[]).some((item) => !old.includes(item) && wanted.includes(item));
  };
  switch (type) {
    case 'card_created':
      return before.id === undefined;
    case 'card_checked':
      return card.isChecked === true && before.isChecked === false;
    case 'card_moved_sections':
      return (
        before.id !== undefined &&
        card.sectionId !== before.sectionId &&
        filterConfig.sectionId.includes(String(card.sectionId))
      );
    case 'card_tag_added':
      return isAdded('tags', filterConfig.tagId);
    case 'card_owner_added':
      return isAdded('owners', filterConfig.owner);
  }
}
