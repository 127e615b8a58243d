/*
 * Lets the signed-in user list, mark and clear notifications, and answer requests to add someone
 * to a space. Reads and writes go through `updates` together with the session's user, not with a
 * user named by the client. Accepting runs the same `invite` as a direct invitation, while
 * declining notifies the member who asked. Both answers end in `resolveInviteRequest`.
 */
import { z } from 'zod';
import { requireSpace } from '../boards/access';
import { notFound } from '../http/ServiceError';
import { UpdateStatus } from '../kinds/enums';
import type { Service } from '../Service';
import { describeActivity } from './ActivityItem';
import { invite } from './inviteOrRequestInvite';
import { PageQuery } from './UpdateLog';

/**
 * Has to match the payload that `requestInvite` builds, where `boardId` is null for a request that
 * concerns only the space.
 */
const InviteRequest = z.object({ spaceId: z.string(), email: z.string(), boardId: z.string().nullable() });

export function addNotificationRoutes(service: Service): void {
  const { routes, updates } = service;

  const List = PageQuery.extend({ importantOnly: z.stringbool().default(false) });
  routes.signedIn('GET', '/me/updates/user_updates', List, ({ importantOnly, ...page }, changes, { user }) =>
    updates.readNotifications(changes, user, page, importantOnly),
  );

  const Status = z.object({
    userUpdateIds: z.array(z.string()),
    status: z.literal([UpdateStatus.INTERACTED, UpdateStatus.DELETED]),
  });
  routes.signedIn('POST', '/me/updates/change_status', Status, ({ userUpdateIds, status }, _, { user }) => {
    for (const id of userUpdateIds) updates.setStatus(user, id, status);
  });

  routes.signedIn('POST', '/me/updates/clear', z.object({}), (_, __, { user }) => updates.clear(user));

  for (const answer of ['accept', 'deny'] as const) {
    routes.signedIn(
      'POST',
      `/me/updates/invite/${answer}`,
      z.object({ id: z.string() }),
      ({ id }, changes, { user }) => {
        const update = updates.findNotification(user, id);
        // A client repeats a request whose response it has not received.
        if (update?.inviteAnswer === answer) return update;
        // Looking for the accept action serves both answers, because the deny action carries the
        // same payload. A notification of another kind has no such action and is reported as not
        // found, like an unknown ID.
        const action = update?.actions?.find(({ type }) => type === 'accept_invite_request');
        if (!update || !action) throw notFound('invite request');
        const { spaceId, email, boardId } = InviteRequest.parse(action.payload);
        // The user was an admin when the request was made, but may have lost that permission since.
        const space = requireSpace(changes, spaceId, 'invite_member');
        if (answer === 'accept') {
          invite(service, changes, space, [email], changes.find('board', boardId));
        } else {
          const text = ` declined your request to add ${email} to “${space.data.name}”`;
          updates.notify(changes, update.creator.publicUserId, { text: describeActivity(changes, text) });
        }
        // Comes last, so that a lost permission or a failed invitation throws before the request
        // counts as answered.
        return updates.resolveInviteRequest(user, id, answer);
      },
    );
  }
}
