import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { requireSpace } from '../boards/access';
import { id, keyOf, type RecordData } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';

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
    requireSpace(changes, spaceId);
    settings.save(keyOf('user', user), toId(user, spaceId), reminderSettings);
  });

  routes.signedIn('POST', `${PATH}/delete`, Space, ({ spaceId }, _, { user }) =>
    settings.delete(toId(user, spaceId)),
  );

  records.onChange('card', (changes, card, before) => {
    const dateKind = getDateKind(card.data);
    if (dateKind === null || card.data.isChecked) return;
    // Only a new date or a new owner counts, so that a user can remove a default reminder from a card.
    const known = getDateKind(before) === dateKind ? (before.owners as readonly string[]) : [];
    const spaceId = changes.findByKey(card.scope)?.data.spaceId as string;
    for (const owner of card.data.owners as readonly string[]) {
      const defaults = known.includes(owner) ? undefined : settings.find(toId(owner, spaceId))?.data;
      const preset = defaults?.[dateKind];
      const own = changes.personalOf(owner, card).data.userReminders as
        | readonly RecordData[]
        | null
        | undefined;
      // The default for the other kind of date would never ring.
      const isDefault = ({ value }: RecordData) =>
        value === defaults?.reminderForDate?.value || value === defaults?.reminderForDatetime?.value;
      if (preset && (own ?? []).every(isDefault))
        changes.setPersonal(owner, card, { userReminders: [{ id: randomUUID(), ...preset }] });
    }
  });
}

/** Returns the setting that applies to the card's due date, or null for a card without one. */
function getDateKind({ dueDate }: RecordData): keyof z.output<typeof ReminderSettings> | null {
  if (!dueDate) return null;
  return String(dueDate).includes('T') ? 'reminderForDatetime' : 'reminderForDate';
}
