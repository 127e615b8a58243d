import { TZDate } from '@date-fns/tz';
import { format } from 'date-fns';
import { z } from 'zod';
import { membersOf } from '../boards/members';
import { ErrorCode } from '../http/ErrorCode';
import { ServiceError } from '../http/ServiceError';
import { CardStatus, ChecklistItemStatus } from '../kinds/enums';
import { keyOf, type RecordData } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import { positionAfterAll } from '../storage/positions';
import { isRemoved, LIVE, NO_DEVICE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { findCompletedReminders } from './completedReminders';
import { copyCard } from './copyCard';
import { findFirstSection } from './findFirstSection';
import {
  type Displacement,
  displace,
  findFirstDisplacement,
  findFirstOccurrence,
  findNextOccurrence,
  isDue,
  isSameRule,
  moveOccurrence,
  moveWithDueDate,
  Recurrence,
} from './recurrence';

/** What can belong to a card or to one of its parts. */
const CARD_PARTS = [
  'cardChecklist',
  'checklistItem',
  'cardAttachment',
  'customFieldValue',
  'myDayEntry',
] as const;

/** What a user's recurrence editor has calculated last. The client then saves the rule together with the due date. */
interface Calculation {
  readonly dueDate: string;
  readonly rule: Recurrence;
  /** Set if the due date is not at the chosen time of day. */
  readonly displaced: Displacement | null;
}

/** The next card that was created when a card was completed or archived, and the rule that it took over. */
interface Repetition {
  readonly nextId: string;
  readonly recurrence: Recurrence;
}

/** Creates the next occurrence of a recurring card when its trigger fires or it becomes due. */
export function addRecurrenceRules(service: Service): void {
  const { routes, records, database, timers } = service;
  const calculations = new DocumentStore<Calculation>(database, 'firstOccurrence');
  const repetitions = openRepetitions(service);

  const FirstOccurrenceInput = z.object({ dueDate: z.string(), recurrenceConfig: Recurrence });
  routes.signedIn(
    'POST',
    '/calculate_first_occurrence',
    FirstOccurrenceInput,
    ({ dueDate, recurrenceConfig }, _, { user }) => {
      const firstOccurrence = findFirstOccurrence(dueDate, recurrenceConfig);
      if (firstOccurrence) {
        const displaced = findFirstDisplacement(dueDate, recurrenceConfig);
        const calculation = { dueDate: firstOccurrence, rule: recurrenceConfig, displaced };
        calculations.save(keyOf('user', user), user, calculation);
        return { firstOccurrence };
      }
      const error = 'The series ends before its first date';
      throw new ServiceError(400, error, ErrorCode.UNSPECIFIED, { error });
    },
  );

  // Before the triggers, because a card can be moved and completed in the same push.
  records.onChange('card', (changes, card, before) => {
    const { dueDate, recurrence } = card.data;
    if (!dueDate || (dueDate === before.dueDate && recurrence === before.recurrence)) return;
    const { data: rule } = Recurrence.safeParse(recurrence);
    if (!rule) return;
    const { data: oldRule } = Recurrence.safeParse(before.recurrence);
    const calculation = changes.user === null ? undefined : calculations.find(changes.user)?.data;
    // The client may have saved the date with or without its "Z".
    const isCalculated =
      calculation?.dueDate.replace('Z', '') === String(dueDate).replace('Z', '') &&
      isSameRule(rule, calculation.rule);
    if (isCalculated) {
      calculations.delete(String(changes.user));
      if (calculation.displaced) setDisplaced(changes, card, calculation.displaced);
    } else if (oldRule && isSameRule(rule, oldRule) && before.dueDate) {
      // A client that doesn't know yet that the card was moved pushes the rule without `displaced`.
      const displaced = rule.displaced ?? oldRule.displaced;
      const next =
        dueDate === before.dueDate
          ? displaced
          : moveOccurrence(String(before.dueDate), String(dueDate), { ...rule, displaced });
      if (next) setDisplaced(changes, card, next);
    }
  });

  records.onChange('card', (changes, card, before) => {
    // A client needs the service to set a rule, so a rule that is pushed together with its trigger was set first.
    const rule = Recurrence.safeParse(card.data.recurrence);
    if (rule.success && isTriggered(rule.data.trigger, card, before))
      repeatCard(service, changes, card, rule.data);
  });

  // Whoever ticks or archives a card by mistake would otherwise have it twice, and the one they go on with would no
  // longer repeat.
  records.onChange('card', (changes, card, before) => {
    const isReopened =
      (before.isChecked === true && card.data.isChecked === false) ||
      (before.status === CardStatus.ARCHIVED && card.data.status === CardStatus.ACTIVE);
    const repetition = isReopened && repetitions.find(card.id)?.data;
    if (!repetition || !isTriggeredByChange(repetition.recurrence.trigger, before, card.data)) return;
    repetitions.delete(card.id);
    const next = changes.find('card', repetition.nextId);
    if (!next || !isUntouched(service, changes, next) || card.data.recurrence || !card.data.dueDate) return;
    changes.remove(next);
    changes.set(card, { recurrence: repetition.recurrence });
  });

  timers.every(30_000, () => {
    // The condition must match the partial index `dueCard`. The first time zones begin a day 14 hours before UTC.
    const now = records.clock.now();
    const candidates = database.all<{ key: string; dueDate: string; recurrence: string }>(
      `SELECT key, data ->> 'dueDate' AS dueDate, data -> 'recurrence' AS recurrence FROM record
       WHERE kind = 'card' AND data ->> '$.recurrence.trigger.type' = 'card_due'
       AND state = ${LIVE} AND data ->> 'dueDate' < ?`,
      new Date(now + 14 * 3_600_000).toISOString(),
    );
    for (const { key, dueDate, recurrence } of candidates) {
      const rule = Recurrence.safeParse(JSON.parse(recurrence));
      if (!rule.success || !isDue(dueDate, rule.data, now)) continue;
      records.write(null, (changes) => {
        changes.source = 'The repeat schedule';
        const card = changes.findByKey(key);
        if (card) createNextCard(service, changes, card, rule.data);
      });
    }
  });
}

function setDisplaced(changes: RecordChanges, card: StoredRecord, displaced: Displacement): void {
  const stamp = card.stamps.recurrence ?? card.stamps[''];
  changes.set(card, { recurrence: { ...(card.data.recurrence as Recurrence), displaced } });
  // Otherwise this would count as a newer rule, and one that another member is setting meanwhile would be rejected.
  if (stamp) card.stamps.recurrence = stamp;
}

function isTriggered(trigger: Recurrence['trigger'], card: StoredRecord, before: RecordData): boolean {
  if (before.id !== undefined) return isTriggeredByChange(trigger, card.data, before);
  // The first push of a new card also contains the edits made since its creation. The service's own copies of
  // a card must not trigger the rule that they have inherited.
  const isPushed = card.stamps['']?.[1] !== NO_DEVICE;
  const created = { ...card.data, isChecked: false, status: CardStatus.ACTIVE };
  return isPushed && isTriggeredByChange(trigger, card.data, created);
}

/** Returns whether nobody has done anything with a card, or with what belongs to it, since it was created. */
function isUntouched({ updates, timeLog }: Service, changes: RecordChanges, card: StoredRecord): boolean {
  const createdAt = card.stamps['']?.[0];
  const listWithin = (record: StoredRecord): StoredRecord[] => [
    record,
    ...CARD_PARTS.flatMap((kind) => [
      ...changes.childrenOf(record, kind),
      ...changes.removedChildrenOf(record, kind),
    ]).flatMap(listWithin),
  ];
  return (
    listWithin(card).every(({ changedAt }) => changedAt === createdAt) &&
    // The first entry says who has created the card.
    updates.countInFeed(card) <= 1 &&
    timeLog.ofCard(card).length === 0
  );
}

function isTriggeredByChange(trigger: Recurrence['trigger'], card: RecordData, before: RecordData): boolean {
  switch (trigger.type) {
    case 'card_checked':
      return card.isChecked === true && before.isChecked === false;
    case 'card_archived':
      return card.status === CardStatus.ARCHIVED && before.status === CardStatus.ACTIVE;
    case 'card_moved_sections':
      // A restored card whose section is archived gets another one, but the user hasn't moved it.
      return (
        before.status === CardStatus.ACTIVE &&
        card.sectionId !== before.sectionId &&
        trigger.sectionId.includes(String(card.sectionId))
      );
    case 'card_tag_added': {
      const old = before.tags as readonly string[];
      return (card.tags as readonly string[]).some(
        (tag) => !old.includes(tag) && trigger.tagId.includes(tag),
      );
    }
    case 'card_due':
      // An archived card is never due. Whoever completes a card early and clears it away still expects the next one.
      return (
        card.isChecked === true && card.status === CardStatus.ARCHIVED && before.status === CardStatus.ACTIVE
      );
  }
}

/**
 * Creates the next card of a series before automations complete this one or remove its due date, without which the series
 * would end. Rules see all changes of a transaction at once, and the next card needs what the automations may remove.
 */
export function repeatBeforeAutomations(
  service: Service,
  changes: RecordChanges,
  card: StoredRecord,
  { completesCard, removesDueDate }: { completesCard: boolean; removesDueDate: boolean },
): void {
  const rule = Recurrence.safeParse(card.data.recurrence);
  if (!rule.success) return;
  const isTriggered = completesCard && rule.data.trigger.type === 'card_checked' && !card.data.isChecked;
  if (isTriggered || removesDueDate) repeatCard(service, changes, card, rule.data);
}

/** Also remembers the next card, so that it can be taken back. */
function repeatCard(service: Service, changes: RecordChanges, card: StoredRecord, rule: Recurrence): void {
  const [createdAt, device] = card.stamps[''] ?? [];
  const isCopy = createdAt === changes.time && device === NO_DEVICE && !service.movedCards.hasFormer(card);
  // Otherwise an automation that completes each new card would repeat the series forever.
  if (isCopy) return;
  const next = createNextCard(service, changes, card, rule);
  if (!next) return;
  // The card can be moved before it is taken back, while it has no rule that could remember the intended date.
  const { dueDate } = card.data;
  const recurrence = dueDate ? { ...rule, displaced: displace(String(dueDate), rule) } : rule;
  openRepetitions(service).save(card.scope, card.id, { nextId: next.id, recurrence });
}

function openRepetitions({ database }: Service): DocumentStore<Repetition> {
  return new DocumentStore(database, 'cardRepetition');
}

/**
 * Moves the recurrence rule to the new card, so that the old card can't trigger it again. Returns null if the series has
 * ended.
 */
function createNextCard(
  service: Service,
  changes: RecordChanges,
  card: StoredRecord,
  rule: Recurrence,
): StoredRecord | null {
  changes.set(card, { recurrence: null });
  const today = format(new TZDate(changes.time, rule.timezone), 'yyyy-MM-dd');
  const dueDate = String(card.data.dueDate ?? today);
  const occurrence = findNextOccurrence(dueDate, rule, changes.time);
  const target = changes.find('section', rule.createInSection);
  const isUsable = target?.scope === card.scope && !isRemoved(target);
  const section = isUsable ? target : findFirstSection(changes, card.scope);
  if (!occurrence || !section) return null;
  const dates = { from: dueDate, to: occurrence.dueDate, timezone: rule.timezone };
  const move = (date: unknown, by = dates) => (date ? moveWithDueDate(String(date), by) : null);
  const next = copyCard(
    changes,
    card,
    section,
    {
      dueDate: occurrence.dueDate,
      startDate: move(card.data.startDate),
      isChecked: false,
      position: positionAfterAll(changes.childrenOf(section, 'card')),
      recurrence: occurrence.rule,
    },
    rule.fieldsToDuplicate,
  );
  changes.repeatedCards.add(next);
  copyReminders(service, changes, card, next);
  // Moving a card doesn't move its items, so their dates continue from the intended one.
  const itemDates = { ...dates, from: rule.displaced?.day ?? dueDate };
  for (const checklist of changes.childrenOf(next, 'cardChecklist')) {
    for (const item of changes.childrenOf(checklist, 'checklistItem'))
      changes.set(item, {
        status: ChecklistItemStatus.UNCHECKED,
        dueDate: move(item.data.dueDate, itemDates),
      });
  }
  return next;
}

function copyReminders(
  service: Service,
  changes: RecordChanges,
  card: StoredRecord,
  next: StoredRecord,
): void {
  changes.copyPersonal(card, next, 'userReminders');
  for (const user of Object.keys(membersOf(changes.findByKey(card.scope)?.data ?? {}))) {
    const removed = findCompletedReminders(service, changes, card, user);
    // An empty list was chosen by the user.
    if (removed && !changes.personalOf(user, next).data.userReminders)
      changes.setPersonal(user, next, removed);
  }
}
