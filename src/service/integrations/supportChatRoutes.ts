import { createHmac, randomBytes } from 'node:crypto';
import { z } from 'zod';
import type { Service } from '../Service';

/** The hash with which the support chat recognises a user. The simulated chat accepts any. */
export function addSupportChatRoutes({ routes }: Service): void {
  const secret = randomBytes(32);
  routes.signedIn('GET', '/me/support_chat/identity', z.object({}), (_, __, { user }) => ({
    token: createHmac('sha256', secret).update(user).digest('hex'),
  }));
}
