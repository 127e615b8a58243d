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

/** Stores a board's automations and runs their actions when a card change matches their trigger. */
export function addAutomationRoutes({ routes, records, database }: Service): void {
  const automations = new DocumentStore<Automation>(database, 'automation');

  routes.signedIn('GET', '/me/boards/automations', z.object({ boardId: id }), ({ boardId }, changes) => {
    const board = requireBoard(changes, boardId, 'view_automations');
    return automations.list(board.key).map((automation) => toListItem(changes, board, automation));
  });

  const SaveInput = z.object({
    boardId: id,
    automationId: id,
    trigger: Trigger,
    actions: z.array(Action).min(1),
  });
  routes.signedIn('POST', '/me/boards/automations/save', SaveInput, (input, changes, { user }) => {
    const board = requireBoard(changes, input.boardId, 'manage_automations');
    const existing = automations.find(input.automationId);
    if (existing && existing.owner !== board.key) throw forbidden();
    const { trigger, actions } = input;
    const names = [trigger.filterConfig, ...actions].flatMap(findIds).flatMap((referenced) => {
      const name = findName(changes, board, referenced);
      return name === null ? [] : [[referenced, name]];
    });
    automations.save(board.key, input.automationId, {
      id: input.automationId,
      creationDate: existing?.data.creationDate ?? changes.time,
      publicUserId: user,
      trigger,
      actions,
      names: { ...existing?.data.names, ...Object.fromEntries(names) },
    });
  });

  routes.signedIn(
    'POST',
    '/me/boards/automations/delete',
    z.object({ automationId: id }),
    (input, changes) => {
      const existing = automations.find(input.automationId);
      if (!existing) throw notFound('automation');
      requireBoard(changes, existing.owner.slice('board/'.length), 'manage_automations');
      automations.delete(input.automationId);
    },
  );

  // A card triggers automations once per transaction, or two automations could trigger each other forever.
  const processedCards = new WeakMap<RecordChanges, Set<string>>();
  records.onChange('card', (changes, card, before) => {
    const cards = processedCards.get(changes) ?? new Set();
    if (changes.user === null || cards.has(card.key)) return;
    const triggered = automations
      .list(card.scope)
      .filter(({ trigger }) => isTriggered(trigger, card.data, before));
    if (triggered.length === 0) return;
    processedCards.set(changes, cards.add(card.key));
    const board = changes.findByKey(card.scope);
    for (const action of triggered.flatMap(({ actions }) => actions)) {
      const isPossible = findIds(action).every(
        (referenced) => board && findName(changes, board, referenced) !== null,
      );
      if (isPossible) changes.set(card, applyAction(card.data, action, changes.time));
    }
  });
}

/**
 * Converts an automation to its response format, in which each referenced ID has a fallback name that clients
 * show after the referenced object is deleted.
 */
function toListItem(
  changes: RecordChanges,
  board: StoredRecord,
  { id, creationDate, publicUserId, trigger, actions, names }: Automation,
): object {
  const withName = (referenced: string) => ({ id: referenced, fallback: names[referenced] ?? '' });
  const referenced = [trigger.filterConfig, ...actions].flatMap(findIds);
  return {
    id,
    creationDate,
    publicUserId,
    isBroken: referenced.some((reference) => findName(changes, board, reference) === null),
    type: trigger.type,
    filterConfig: mapIds(trigger.filterConfig, withName),
    handlerConfig: { actions: actions.map((action) => mapIds(action, withName)) },
  };
}

/** Returns null if the ID is not a current member, section or tag of the board. */
function findName(changes: RecordChanges, board: StoredRecord, id: string): string | null {
  const member = membersOf(board.data)[id];
  if (member) return member.name || member.email;
  const record = changes.find('section', id) ?? changes.find('tag', id);
  return record?.scope === board.key && !isRemoved(record) ? String(record.data.name) : null;
}

function isTriggered({ type, filterConfig }: Trigger, card: RecordData, before: RecordData): boolean {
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
