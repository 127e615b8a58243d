import { mapKeys, pick } from 'es-toolkit';
import { type Members, membersOf } from '../boards/members';
import { repeatBeforeAutomations } from '../cards/recurrenceRules';
import { CardStatus, MyDayEntryStatus, MyDayVisibility } from '../kinds/enums';
import { keyOf, type RecordData } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import { positionAfterAll } from '../storage/positions';
import { isRemoved, NO_DEVICE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { applyAction } from './applyAction';
import { type Action, type Automation, findIds, mapIds, type Trigger } from './automation';

/** Runs a board's automations when a card changes. */
export function addAutomationRules(service: Service): void {
  const { records, database, movedCards } = service;
  const automations = new DocumentStore<Automation>(database, 'automation');

  records.onChange('board', (_, board, before) => replaceAddresses(automations, board, before));

  // A card that comes from another board is a new record, but the user has moved it all the same.
  const isMovedFromOtherBoard = ({ type, filterConfig }: Trigger, card: StoredRecord, before: RecordData) =>
    type === 'card_moved_sections' &&
    before.id === undefined &&
    filterConfig.sectionId.includes(String(card.data.sectionId)) &&
    movedCards.hasFormer(card);

  // Actions can trigger other automations. Each automation runs at most once for a card and transaction, or
  // two automations could trigger each other forever.
  const finished = new WeakMap<RecordChanges, Set<string>>();
  records.onChange('card', (changes, card, before) => {
    const board = changes.findByKey(card.scope);
    const finishedRuns = finished.get(changes) ?? new Set();
    // Nobody has assigned or tagged the next card of a series, which takes that over.
    const isRepeated = before.id === undefined && changes.repeatedCards.has(card);
    const compared = isRepeated ? pick(card.data, ['owners', 'tags']) : before;
    const triggered = automations
      .list(card.scope)
      .filter(
        ({ id, trigger }) =>
          !finishedRuns.has(`${card.id} ${id}`) &&
          (isTriggered(trigger, card, compared, membersOf(board?.data ?? {})) ||
            isMovedFromOtherBoard(trigger, card, before)),
      );
    if (triggered.length === 0) return;
    finished.set(changes, finishedRuns);
    const includes = (wanted: Action['type']) =>
      triggered.some(({ actions }) => actions.some(({ type }) => type === wanted));
    repeatBeforeAutomations(service, changes, card, {
      completesCard: includes('check'),
      removesDueDate: includes('remove_due_date'),
    });
    for (const { id, publicUserId, trigger, actions } of triggered) {
      finishedRuns.add(`${card.id} ${id}`);
      const user = changes.find('user', changes.user ?? publicUserId);
      for (const action of actions) {
        // Whoever has created the card may have chosen a date, and the next card of a series has one of its own, which
        // would otherwise be lost without a trace.
        const isNew = before.id === undefined && trigger.type !== 'card_moved_sections';
        if (isNew && action.type === 'add_due_date' && card.data.dueDate) continue;
        const isPossible = findIds(action).every(
          (referenced) => board && findReferencedName(changes, board, referenced) !== null,
        );
        if (!isPossible) continue;
        changes.set(card, applyAction(changes, card, action, String(user?.data.timezone ?? 'UTC')));
        if (action.type === 'check') checkMyDayEntries(changes, card);
      }
    }
  });
}

/** Checks the card in the acting user's My Day, as the client does when the user checks it there or on the board. */
function checkMyDayEntries(changes: RecordChanges, card: StoredRecord): void {
  const scope = keyOf('user', changes.user ?? '');
  for (const entry of changes.childrenOf(card, 'myDayEntry')) {
    if (entry.scope !== scope || entry.data.status === MyDayEntryStatus.CHECKED) continue;
    changes.set(entry, {
      status: MyDayEntryStatus.CHECKED,
      visibilityStatus: MyDayVisibility.DEFAULT,
      position: positionAfterAll(changes.inScope(scope, 'myDayEntry')),
    });
  }
}

/** Replaces the e-mail addresses of invited members who have created an account with their IDs. */
function replaceAddresses(
  automations: DocumentStore<Automation>,
  board: StoredRecord,
  before: RecordData,
): void {
  const [invited, members] = [membersOf(before), membersOf(board.data)];
  const ids = new Map(
    Object.values(members)
      .filter(({ email }) => invited[email.toLowerCase()] && !members[email.toLowerCase()])
      .map(({ publicUserId, email }) => [email.toLowerCase(), publicUserId]),
  );
  if (ids.size === 0) return;
  const replace = <Value extends object>(value: Value) => mapIds(value, (id) => ids.get(id) ?? id) as Value;
  for (const automation of automations.list(board.key)) {
    const { trigger, actions, names } = automation;
    automations.save(board.key, automation.id, {
      ...automation,
      trigger: { ...trigger, filterConfig: replace(trigger.filterConfig) } as Trigger,
      actions: actions.map(replace),
      names: mapKeys(names, (_, id) => ids.get(id) ?? id),
    });
  }
}

/** Returns null if the ID is not a current member, section or tag of the board. */
export function findReferencedName(changes: RecordChanges, board: StoredRecord, id: string): string | null {
  const members = membersOf(board.data);
  const member = Object.hasOwn(members, id) ? members[id] : undefined;
  if (member) return member.name || member.email;
  const record = changes.find('section', id) ?? changes.find('tag', id);
  return record?.scope === board.key && !isRemoved(record) ? String(record.data.name) : null;
}

function isTriggered(
  { type, filterConfig }: Trigger,
  { data, stamps }: StoredRecord,
  before: RecordData,
  members: Members,
): boolean {
  const isNew = before.id === undefined;
  const isAdded = (field: 'owners' | 'tags', wanted: readonly string[]) => {
    const old = (before[field] ?? []) as readonly string[];
    // An assigned person who creates an account gets an ID in place of the e-mail address.
    const isOld = (item: string) =>
      old.includes(item) || old.includes(members[item]?.email.toLowerCase() ?? '');
    return (data[field] as readonly string[]).some((item) => wanted.includes(item) && !isOld(item));
  };
  switch (type) {
    case 'card_created':
      return isNew;
    case 'card_checked':
      // The first push of a new card contains the edits made since its creation, so the user may already have
      // checked it. The service's own copies of a checked card don't count.
      return data.isChecked === true && (isNew ? stamps['']?.[1] !== NO_DEVICE : before.isChecked === false);
    case 'card_moved_sections':
      // A restored card whose section is archived gets another one, but the user hasn't moved it.
      return (
        before.status === CardStatus.ACTIVE &&
        data.sectionId !== before.sectionId &&
        filterConfig.sectionId.includes(String(data.sectionId))
      );
    case 'card_tag_added':
      return isAdded('tags', filterConfig.tagId);
    case 'card_owner_added':
      return isAdded('owners', filterConfig.owner);
  }
}
