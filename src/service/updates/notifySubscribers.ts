/*
 * Turns one change of a card into notifications for the board members who subscribed with the
 * interval "immediate". Each member's settings come from their personal data on the board, and
 * `describeWanted` compares the card with its earlier data to build the sentences that those
 * settings ask for. One change can therefore give a member several notifications, or none.
 */
import { z } from 'zod';
import { membersOf } from '../boards/members';
import { CardStatus } from '../kinds/enums';
import type { RecordData } from '../kinds/RecordKind';
import { NO_DEVICE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { type ActivityItem, describeActivity } from './ActivityItem';
import type { UpdateLog } from './UpdateLog';

/**
 * A missing key means that the member does not want that type. For the types without a list of
 * IDs, an empty object is enough to switch them on.
 */
const UpdateTypes = z.looseObject({
  card_created: z.looseObject({}).optional(),
  card_checked: z.looseObject({}).optional(),
  card_archived: z.looseObject({}).optional(),
  card_moved_sections: z.looseObject({ sectionIds: z.array(z.string()) }).optional(),
  card_tag_added: z.looseObject({ tagIds: z.array(z.string()) }).optional(),
});

/** The changes on a board that a member wants to hear about, and how soon. */
export const BoardSubscription = z.object({
  notificationInterval: z.enum(['immediate', 'daily', 'weekly']),
  updateTypeConfig: UpdateTypes,
});

interface CardChange {
  readonly card: StoredRecord;
  readonly before: RecordData;
  /** False for a card that comes from another board. */
  readonly isNew: boolean;
}

/** Notifies the other members who chose to hear at once about what has happened to the card. */
export function notifySubscribers(updates: UpdateLog, changes: RecordChanges, change: CardChange): void {
  const board = changes.findByKey(change.card.scope);
  if (!board) return;
  for (const user of Object.keys(membersOf(board.data))) {
    const { activityNotificationConfig } = changes.personalOf(user, board).data;
    // A member without settings, or with settings of another shape, gets no `data` here and is
    // skipped, whereas `parse` would throw and stop the whole change.
    const { data: subscription } = BoardSubscription.safeParse(activityNotificationConfig);
    if (user === changes.user || subscription?.notificationInterval !== 'immediate') continue;
    for (const text of describeWanted(changes, change, subscription.updateTypeConfig))
      updates.notify(changes, user, { text });
  }
}

function describeWanted(
  changes: RecordChanges,
  { card, before, isNew }: CardChange,
  types: z.output<typeof UpdateTypes>,
): ActivityItem[][] {
  const { isChecked, status, sectionId, tags } = card.data;
  // A new card has no earlier section, so creating it in a wanted section counts as well as moving
  // it there.
  const isSectionWanted =
    sectionId !== before.sectionId && types.card_moved_sections?.sectionIds.includes(String(sectionId));
  const section = isSectionWanted ? changes.find('section', sectionId) : null;
  const oldTags = (before.tags ?? []) as readonly string[];
  const newTags = (tags as readonly string[]).filter((tag) => !oldTags.includes(tag));
  // The original of a copy, or of a card that comes from another board, was checked earlier.
  const isCopy = before.id === undefined && card.stamps['']?.[1] === NO_DEVICE;
  // Each entry is either the parts of a sentence or a falsy value, which `flatMap` drops. A new
  // card in a wanted section with one wanted tag gives two sentences, " created … in …" and "
  // tagged … with …", but no " moved …", since that needs `isNew` to be false. If only
  // `card_created` is set, the sentence leaves out the section.
  return [
    isNew && (types.card_created || section) && [' created ', card, section && ' in ', section],
    !isNew && section && [' moved ', card, ' to ', section],
    types.card_checked && isChecked === true && !before.isChecked && !isCopy && [' checked ', card],
    types.card_archived &&
      status === CardStatus.ARCHIVED &&
      before.status === CardStatus.ACTIVE && [' archived ', card],
    ...newTags
      .filter((tag) => types.card_tag_added?.tagIds.includes(tag))
      .map((tag) => [' tagged ', card, ' with ', changes.find('tag', tag)]),
  ].flatMap((parts) => (parts ? [describeActivity(changes, ...parts)] : []));
}
