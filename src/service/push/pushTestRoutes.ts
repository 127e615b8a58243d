/*
 * Lets tests send a push message to a user found by email, and disturb the channel that carries
 * such messages. Sending goes through the same `push.send` as real notifications.
 */
import { z } from 'zod';
import { findUser } from '../accounts/findUser';
import type { Service } from '../Service';

const Message = z.object({
  email: z.string(),
  payload: z.json(),
  ttl: z.number().int().nonnegative().optional(),
  persistentId: z.string().optional(),
  corrupt: z.boolean().optional(),
});

const ChannelFault = z.object({
  close: z.boolean().optional(),
  send: z.base64().optional(),
  /** `version` and `untrusted` affect the next connection only. */
  version: z.number().int().min(0).max(255).optional(),
  untrusted: z.boolean().optional(),
});

export function addPushTestRoutes({ routes, records, database, push }: Service): void {
  routes.open('POST', '/__test/push', Message, ({ email, payload, ...options }) =>
    records.write(null, (changes) =>
      push.send(changes.get('user', findUser(database, email)), payload, options),
    ),
  );

  routes.open('POST', '/__test/push/channel', ChannelFault, async ({ close, send, version, untrusted }) => {
    const channel = await push.getChannel();
    // The order matters when faults are combined: those for the next connection are in place
    // before `closeAll` makes devices reconnect, and raw bytes are written while the connections
    // are still open.
    if (untrusted) await channel.distrustNextConnection();
    if (version !== undefined) channel.setNextVersion(version);
    if (send !== undefined) channel.sendRaw(Buffer.from(send, 'base64'));
    if (close) channel.closeAll();
  });
}
