import { z } from 'zod';
import { ServiceError } from '../http/ServiceError';
import type { Service } from '../Service';
import type { RecordChanges } from '../storage/RecordChanges';

const NoInput = z.object({});

/** 1 means enabled and 0 means disabled. */
const flag = z.coerce.number().pipe(z.literal([0, 1]));
const language = z.string().default('en');

const CONNECTIONS = {
  whatsapp: z
    .object({ reminders: flag.default(0), language })
    .transform(({ reminders, language }) => ({ isReminders: reminders, language })),
  workspaceWhatsapp: z
    .object({
      reminders: flag.default(0),
      userUpdates: flag.default(0),
      boardUpdates: flag.default(0),
      language,
    })
    .transform((flags) => ({
      isReminders: flags.reminders,
      isUserUpdates: flags.userUpdates,
      isBoardUpdates: flags.boardUpdates,
      language: flags.language,
    })),
};

const ConnectionChange = z
  .object({ is_reminders: flag, is_user_updates: flag, is_board_updates: flag, language: z.string() })
  .partial()
  .transform((change) => ({
    ...(change.is_reminders !== undefined && { isReminders: change.is_reminders }),
    ...(change.is_user_updates !== undefined && { isUserUpdates: change.is_user_updates }),
    ...(change.is_board_updates !== undefined && { isBoardUpdates: change.is_board_updates }),
    ...(change.language !== undefined && { language: change.language }),
  }));

/** Routes for verifying a phone number and for the WhatsApp connections that use it. */
export function addPhoneRoutes({ routes, records, loginCodes, mailbox }: Service): void {
  /** Phone numbers that are waiting for their verification code, by user ID. */
  const unverified = new Map<string, string>();

  const Phone = z.object({ phone_number: z.string().regex(/^\+?[\d\s()-]{5,25}$/) });
  routes.signedIn('POST', '/me/phone/send_code', Phone, ({ phone_number }, _, { user }) => {
    const code = loginCodes.create(`phone/${user}`);
    unverified.set(user, phone_number);
    mailbox.send({ to: phone_number, subject: 'Your Velmo code', text: `Your code is ${code}.`, code });
  });

  // This route runs outside a transaction, because a rollback would also undo the count of failed attempts.
  routes.open('POST', '/me/phone/verify', z.object({ code: z.string() }), ({ code }, context) => {
    const caller = routes.callerOf(context);
    const verifiedPhoneNumber = unverified.get(caller.user);
    const user = records.write(caller, (changes) => changes.get('user', caller.user).data);
    // The code is good only once, and the response to an earlier request may have been lost.
    if (verifiedPhoneNumber && user.verifiedPhoneNumber === verifiedPhoneNumber) return;
    const isValid = loginCodes.redeem(`phone/${caller.user}`, code);
    if (!isValid || !verifiedPhoneNumber) throw new ServiceError(400, 'The code is incorrect or has expired');
    records.write(caller, (changes) =>
      changes.set(changes.get('user', caller.user), { verifiedPhoneNumber }),
    );
  });

  routes.signedIn('POST', '/me/phone/remove', NoInput, (_, changes, { user }) =>
    changes.set(changes.get('user', user), {
      verifiedPhoneNumber: null,
      whatsapp: null,
      workspaceWhatsapp: null,
    }),
  );

  for (const [field, path] of [
    ['whatsapp', '/me/whatsapp'],
    ['workspaceWhatsapp', '/me/whatsapp_workspace'],
  ] as const) {
    routes.signedIn('POST', `${path}/enable`, CONNECTIONS[field], (connection, changes, { user }) =>
      changes.set(changes.get('user', user), { [field]: connection }),
    );
    routes.signedIn('POST', `${path}/disable`, NoInput, (_, changes, { user }) =>
      changes.set(changes.get('user', user), { [field]: null }),
    );
    routes.signedIn('POST', `${path}/update`, ConnectionChange, (change, changes, { user }) =>
      changeConnection(changes, user, field, change),
    );
  }
}

function changeConnection(changes: RecordChanges, user: string, field: string, change: object): void {
  const record = changes.get('user', user);
  if (!record.data[field]) throw new ServiceError(400, 'Not connected');
  changes.set(record, { [field]: { ...record.data[field], ...change } });
}
