import { z } from 'zod';
import { isTimeZone } from '../dates/isTimeZone';
import { keyOf, plainObject, type RecordData } from '../kinds/RecordKind';
import { name } from '../kinds/texts';
import type { Service } from '../Service';

/** The fields that `GET /me` returns. The synced user record has more. */
const PROFILE_FIELDS = [
  'id',
  'creationDate',
  'email',
  'name',
  'googleAvatarUrl',
  'profilePicture',
  'idSalt',
  'onBoardingPending',
  'timezone',
  'verifiedPhoneNumber',
  'whatsapp',
  'workspaceWhatsapp',
  'completedCounter',
  'firstDayOfWeek',
  'webConfig',
  'myDayConfig',
  'myDaySuggestionFilters',
];

const ids = z.array(z.string());

const ProfileChange = z
  .object({
    name,
    profilePicture: z.string().nullable(),
    completedCounter: z.number(),
    firstDayOfWeek: z.number().int().min(1).max(7).nullable(),
    webConfig: plainObject,
    myDayConfig: plainObject.nullable(),
    myDaySuggestionFilters: z.record(z.string(), ids).nullable(),
    timezone: z.string().refine(isTimeZone),
  })
  .partial();

const NoInput = z.object({});

export function addProfileRoutes({ routes, database }: Service): void {
  routes.signedIn('GET', '/me', NoInput, (_, changes, { user }) => {
    const { data } = changes.get('user', user);
    return Object.fromEntries(PROFILE_FIELDS.map((name) => [name, data[name]]));
  });

  routes.signedIn('PUT', '/me', ProfileChange, ({ webConfig, ...changed }, changes, { user }) => {
    const record = changes.get('user', user);
    changes.set(record, changed);
    // Merge instead of replacing, because `webConfig` also holds settings that only other clients know.
    if (webConfig)
      changes.set(record, { webConfig: { ...(record.data.webConfig as RecordData), ...webConfig } });
  });

  routes.signedIn('POST', '/me/start_tracking_completed', NoInput, (_, changes, { user }) => {
    const record = changes.get('user', user);
    const completedCounter = record.data.completedCounter ?? countCompleted(user);
    changes.set(record, { completedCounter });
    return { completed_counter: completedCounter };
  });

  /** The client adds a checked task once it has been cleared from its list. */
  function countCompleted(user: string): number {
    const sql = `SELECT count(*) AS count FROM record
      WHERE scope = ? AND kind = 'task' AND data ->> 'status' = 'DONE'`;
    return database.first<{ count: number }>(sql, keyOf('user', user))?.count ?? 0;
  }

  routes.signedIn('POST', '/me/onboarding_complete', NoInput, (_, changes, { user }) =>
    changes.set(changes.get('user', user), { onBoardingPending: false }),
  );
}
