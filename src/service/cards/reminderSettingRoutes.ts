import { z } from 'zod';
import { requireSpace } from '../boards/access';
import { id, keyOf } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';

const PATH = '/me/card_reminder_settings';

const Space = z.object({ spaceId: id });
const Preset = z.object({ type: z.literal('preset'), value: z.string() });
const ReminderSettings = z.object({
  reminderForDate: Preset.nullish(),
  reminderForDatetime: Preset.nullish(),
});

/** Routes for each user's default card reminders in each workspace. */
export function addReminderSettingRoutes({ routes, database }: Service): void {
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
}
