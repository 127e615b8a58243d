import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { requireSpace } from '../boards/access';
import { CardStatus } from '../kinds/enums';
import { id, keyOf, type RecordData } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';

const PATH = '/me/card_reminder_settings';

const Space = z.object({ spaceId: id });
const Preset = z.object({ type: z.literal('preset'), value: z.string() });
const ReminderSettings = z.object({
  reminderForDate: Preset.nullish(),
  reminderForDatetime: Preset.nullish(),
});

/** Stores each user's default card reminders in each workspace, and adds them to the user's cards. */
export function addReminderSettingRoutes({ routes, records, database }: Service): void {
  const settings = new DocumentStore<z.output<typeof ReminderSettings>>(database, 'cardReminderSettings');
  const toId = (user: string, spaceId: string) => `${user} ${spaceId}`;

  routes.signedIn('GET', PATH, z.object({}), (_, changes, { user }) =>
    (changes.get('user', user).data.currentUserSpaces as string[]).map((spaceId) => ({
      spaceId,
      reminderSettings: settings.find(toId(user, spaceId))?.data ?? null,
    })),
  );

  const Update = Space.extend({ reminderSettings: ReminderSettings });
  routes.signedIn('POST', `${PATH}/update`, Update, ({ spaceId, reminderSettings }, changes, { user }) => {
    const space = requireSpace(changes, spaceId);
    const earlier = settings.find(toId(user, spaceId))?.data;
    settings.save(keyOf('user', user), toId(user, spaceId), reminderSettings);
    // Whoever asks to be reminded of assigned tasks also means those that are already planned.
    for (const board of changes.childrenOf(space, 'board')) {
      for (const card of changes.allInScope(board.key, 'card')) {
        const { owners, status, dueDate } = card.data;
        const isPlanned = status === CardStatus.ACTIVE && Date.parse(String(dueDate)) > Date.now();
        if (isPlanned && (owners as readonly string[]).includes(user))
          addDefault(changes, card, user, [reminderSettings, earlier]);
      }
    }
  });

  routes.signedIn('POST', `${PATH}/delete`, Space, ({ spaceId }, _, { user }) =>
    settings.delete(toId(user, spaceId)),
  );

  records.onChange('card', (changes, card, before) => {
    const dateKind = getDateKind(card.data);
    if (dateKind === null) return;
    const isReopened = before.isChecked === true && !card.data.isChecked;
    // Only a new date or a new owner counts, so that a user can remove a default reminder from a card.
    const known = getDateKind(before) === dateKind ? (before.owners as readonly string[]) : [];
    const spaceId = changes.findByKey(card.scope)?.data.spaceId as string;
    for (const owner of card.data.owners as readonly string[]) {
      // A completed card gets no default reminder. An owner who had reminders, or removed them, has them back by now.
      const hasMissedDefault = isReopened && !changes.personalOf(owner, card).data.userReminders;
      if (!known.includes(owner) || hasMissedDefault)
        addDefault(changes, card, owner, [settings.find(toId(owner, spaceId))?.data]);
    }
  });
}

/** Adds an owner's default reminder to a card, unless she has chosen other ones. The first of the settings applies. */
function addDefault(
  changes: RecordChanges,
  card: StoredRecord,
  owner: string,
  settings: readonly (z.output<typeof ReminderSettings> | undefined)[],
): void {
  const dateKind = getDateKind(card.data);
  const preset = dateKind && settings[0]?.[dateKind];
  if (!preset || card.data.isChecked) return;
  const own = changes.personalOf(owner, card).data.userReminders as readonly RecordData[] | null | undefined;
  // The default for the other kind of date would never ring.
  const defaults = settings.flatMap((one) => [one?.reminderForDate?.value, one?.reminderForDatetime?.value]);
  if ((own ?? []).every(({ value }) => defaults.includes(value as string)))
    changes.setPersonal(owner, card, { userReminders: [{ id: randomUUID(), ...preset }] });
}

/** Returns the setting that applies to the card's due date, or null for a card without one. */
function getDateKind({ dueDate }: RecordData): keyof z.output<typeof ReminderSettings> | null {
  if (!dueDate) return null;
  return String(dueDate).includes('T') ? 'reminderForDatetime' : 'reminderForDate';
}
