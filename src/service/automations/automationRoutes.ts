/*
 * Lists, saves and deletes automations, which are stored as documents owned by the key of their
 * board. Saving also stores the current names of everything the automation refers to, and listing
 * falls back on them once an object is gone. Deleting leaves a marker with the same ID in a second
 * store, which saving consults before anything is written.
 */
import { z } from 'zod';
import { requireBoard } from '../boards/access';
import { forbidden, gone } from '../http/ServiceError';
import { id } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import { nextEdition } from '../storage/Edition';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { Action, type Automation, findIds, mapIds, Trigger } from './automation';
import { findReferencedName } from './automationRules';

/** Stores the automations of boards. */
export function addAutomationRoutes({ routes, database }: Service): void {
  const automations = new DocumentStore<Automation>(database, 'automation');
  // Saving an automation that another member has deleted would otherwise create it again.
  const deletedAutomations = new DocumentStore<object>(database, 'deletedAutomation');

  routes.signedIn('GET', '/me/boards/automations', z.object({ boardId: id }), ({ boardId }, changes) => {
    const board = requireBoard(changes, boardId, 'view_automations');
    return automations.list(board.key).map((automation) => toListItem(changes, board, automation));
  });

  const SaveInput = z.object({
    boardId: id,
    automationId: id,
    trigger: Trigger,
    actions: z.array(Action).min(1),
    /** See `Edition`. Missing for a new automation. */
    revision: z.number().optional(),
  });
  routes.signedIn('POST', '/me/boards/automations/save', SaveInput, (input, changes, caller) => {
    const board = requireBoard(changes, input.boardId, 'manage_automations');
    if (deletedAutomations.find(input.automationId)) throw gone('automation');
    const existing = automations.find(input.automationId);
    // The client chooses the ID, so it may already belong to an automation of another board, for
    // which the permission checked above says nothing.
    if (existing && existing.owner !== board.key) throw forbidden();
    const edition = nextEdition(existing?.data, input.revision, caller, (current) =>
      toListItem(changes, board, current),
    );
    const { trigger, actions } = input;
    // An ID without a current name gives no pair, so the merge below keeps the name from an
    // earlier save. If the tag `red` has been deleted since, its entry "Red" stays.
    const names = [trigger.filterConfig, ...actions].flatMap(findIds).flatMap((referenced) => {
      const name = findReferencedName(changes, board, referenced);
      return name === null ? [] : [[referenced, name]];
    });
    automations.save(board.key, input.automationId, {
      id: input.automationId,
      creationDate: existing?.data.creationDate ?? changes.time,
      publicUserId: caller.user,
      trigger,
      actions,
      names: { ...existing?.data.names, ...Object.fromEntries(names) },
      ...edition,
    });
  });

  routes.signedIn(
    'POST',
    '/me/boards/automations/delete',
    z.object({ automationId: id }),
    (input, changes) => {
      const existing = automations.find(input.automationId);
      // Another member may have deleted it, or the response to an earlier request was lost.
      if (!existing) return;
      // The input has no board ID, so it is taken from the owner: `board/plan` gives `plan`. The
      // permission has to be checked before anything is deleted.
      requireBoard(changes, existing.owner.slice('board/'.length), 'manage_automations');
      automations.delete(input.automationId);
      // From now on, saving under this ID fails with `gone`, even for a client that still has the
      // automation open.
      deletedAutomations.save(existing.owner, input.automationId, {});
    },
  );
}

/**
 * Converts an automation to its response format, in which each referenced ID has a fallback name that clients
 * show after the referenced object is deleted.
 */
function toListItem(
  changes: RecordChanges,
  board: StoredRecord,
  { id, creationDate, publicUserId, trigger, actions, names, revision }: Automation,
): object {
  const withName = (referenced: string) => ({ id: referenced, fallback: names[referenced] ?? '' });
  const referenced = [trigger.filterConfig, ...actions].flatMap(findIds);
  // `isBroken` looks at the board as it is now and not at the stored names, so a deleted tag makes
  // the automation broken although its fallback name is still shown.
  return {
    id,
    creationDate,
    publicUserId,
    revision,
    isBroken: referenced.some((reference) => findReferencedName(changes, board, reference) === null),
    type: trigger.type,
    filterConfig: mapIds(trigger.filterConfig, withName),
    handlerConfig: { actions: actions.map((action) => mapIds(action, withName)) },
  };
}
