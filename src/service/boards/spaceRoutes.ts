/*
 * Registers the endpoints that create, leave and delete workspaces, list their boards and change
 * their members and settings. Handlers edit the loaded workspace within the change set, and those
 * that return its members afterwards rely on `space.data` reflecting the edit. They set only
 * `members`; the rules in memberRules.ts bring grants, workspace lists and board memberships into
 * line. Creating, updating members and deleting tolerate a repeated request.
 */
import { z } from 'zod';
import { ErrorCode } from '../http/ErrorCode';
import { forbidden, notFound, ServiceError } from '../http/ServiceError';
import { CheckboxMode } from '../kinds/enums';
import { id, keyOf, plainObject, type RecordData } from '../kinds/RecordKind';
import { name, text } from '../kinds/texts';
import type { Service } from '../Service';
import type { StoredRecord } from '../storage/RecordChanges';
import { inviteOrRequestInvite } from '../updates/inviteOrRequestInvite';
import { findAlreadyCreated, findToLeave, levelOf, requireBoard, requireSpace } from './access';
import { inviteToSpace, MemberIds, SpaceLevel } from './invitations';
import { leaveSpace } from './leaveSpace';
import { adminsOf, createMember, hasLevels, membersOf } from './members';

const Space = z.object({ spaceId: id });

const NewSpace = z.object({
  id,
  name,
  description: text.default(''),
  spaceType: z.enum(['WORK', 'FAMILY']).default('WORK'),
  metadata: plainObject.nullable().default(null),
});

/**
 * Query values arrive as text. This parses "false" as false, whereas a plain conversion to boolean
 * would make any non-empty text true.
 */
const queryFlag = z.stringbool().default(false);

/** Routes for creating and deleting workspaces and for managing their members and settings. */
export function addSpaceRoutes(service: Service): void {
  const { routes, database, reader } = service;

  routes.signedIn('POST', '/me/spaces/create', NewSpace, ({ id, ...values }, changes, { user }) => {
    if (!findAlreadyCreated(changes, 'space', id)) {
      const members = { [user]: createMember(changes, user, 'ADMIN') };
      // A workspace is its own scope, which the deletion below relies on to find its record.
      changes.create('space', id, keyOf('space', id), { ...values, members });
    }
    return () => reader.read(user, 'space', id);
  });

  const BoardsQuery = Space.extend({
    includeArchived: queryFlag,
    includePrivate: queryFlag,
    includeGrocery: queryFlag,
  });
  routes.signedIn('GET', '/me/spaces/boards', BoardsQuery, (query, changes, { user }) => {
    const space = requireSpace(changes, query.spaceId);
    const level = levelOf(changes, space);
    // Decides about boards that the user doesn't belong to. A workspace member sees the ones that
    // aren't private, an admin also sees private ones on request, and a guest sees none.
    const maySee = (isPrivate: unknown) =>
      isPrivate ? level === 'ADMIN' && query.includePrivate : level !== 'GUEST';
    const list = (kind: 'board' | 'groceryBoard') =>
      [
        ...changes.childrenOf(space, kind),
        ...(query.includeArchived ? changes.removedChildrenOf(space, kind) : []),
      ]
        .filter(({ data }) => membersOf(data)[user] || maySee(data.isPrivate))
        .map((board) => readListed(user, board));
    // Without the flag, the grocery list is still present but empty.
    return { board: list('board'), groceryBoard: query.includeGrocery ? list('groceryBoard') : [] };
  });

  /** A board that the user is not a member of is returned with no permissions. */
  function readListed(user: string, { key, data }: StoredRecord): RecordData {
    return reader.readRecord(user, key)?.data ?? { ...data, boardPermissions: [] };
  }

  const AddMembersInput = Space.extend({
    members: z.array(z.object({ memberEmail: z.email(), permission: SpaceLevel })),
  });
  routes.signedIn('POST', '/me/spaces/members/add', AddMembersInput, ({ spaceId, members }, changes) => {
    const space = requireSpace(changes, spaceId, 'invite_member');
    // The chosen level is passed on, so a former member who is invited again gets this level and
    // not their old one.
    const invitees = members.map(({ memberEmail, permission }) => ({
      email: memberEmail,
      level: permission,
    }));
    inviteToSpace(service, changes, space, invitees);
    return membersOf(space.data);
  });

  routes.signedIn(
    'POST',
    '/me/spaces/members/remove',
    Space.extend({ members: MemberIds }),
    (input, changes) => {
      const space = requireSpace(changes, input.spaceId, 'remove_member');
      // Removes users one after another, so that each check for a last admin takes the earlier
      // removals into account.
      for (const { memberPuid } of input.members) leaveSpace(changes, space, memberPuid);
      return membersOf(space.data);
    },
  );

  const Invite = Space.extend({ email: z.email(), boardId: id.nullish() });
  routes.signedIn('POST', '/me/spaces/members/invite', Invite, ({ spaceId, email, boardId }, changes) => {
    const space = requireSpace(changes, spaceId);
    const board = boardId ? requireBoard(changes, boardId, 'add_member_to_board') : null;
    // Otherwise an admin of one workspace could add strangers to the boards of another.
    if (board && board.data.spaceId !== space.id) throw notFound('board');
    inviteOrRequestInvite(service, changes, space, [email], board);
  });

  const UpdateMembersInput = Space.extend({
    members: z.array(z.object({ memberPuid: z.string(), permission: SpaceLevel })),
  });
  routes.signedIn(
    'POST',
    '/me/spaces/members/update',
    UpdateMembersInput,
    ({ spaceId, members }, changes) => {
      const space = requireSpace(changes, spaceId);
      // An admin who has made themselves a member may repeat the request after a lost response.
      if (hasLevels(space, members)) return membersOf(space.data);
      // The first lookup asked for no permission, so that a repeated request could pass. From here
      // on something would change, so the permission is required.
      requireSpace(changes, spaceId, 'invite_member');
      const changed = { ...membersOf(space.data) };
      for (const { memberPuid, permission } of members) {
        const member = changed[memberPuid];
        // IDs that don't belong to the workspace are skipped, so this route can't add anyone.
        if (member) changed[memberPuid] = { ...member, permissionLevel: permission };
      }
      changes.set(space, { members: changed });
      // Checked after the whole update, so that admins can hand over in one request. Making Anna a
      // member and Bob an admin leaves one admin and passes; only demoting Anna, the sole admin,
      // leaves none and throws.
      if (adminsOf(space.data).length === 0)
        throw new ServiceError(400, 'The only admin of a workspace', ErrorCode.ONLY_SPACE_ADMIN);
      return changed;
    },
  );

  routes.signedIn('POST', '/me/spaces/leave', Space, ({ spaceId }, changes, { user }) => {
    const space = findToLeave(changes, 'space', spaceId);
    if (space) leaveSpace(changes, space, user);
  });

  routes.signedIn('POST', '/me/spaces/delete', Space, ({ spaceId }, changes) => {
    // Uses `find`, because a missing workspace is an expected case here and must not cause an
    // error.
    const space = changes.find('space', spaceId);
    // Another admin may have deleted it, or the response to an earlier request was lost.
    if (!space) return;
    if (levelOf(changes, space) !== 'ADMIN') throw forbidden();
    // Emptying the members lets the member rules revoke access and take the users off the
    // workspace's boards. That has to happen while the records still exist.
    changes.set(space, { members: {} });
    // This runs after the transaction, when all members have been removed. A workspace can't be restored.
    return () => {
      // Deletes the boards together with their contents. The subquery finds them through their
      // parent, so it has to run while their rows are still there.
      database.run('DELETE FROM record WHERE scope IN (SELECT key FROM record WHERE parent = ?)', space.key);
      // Deletes what is in the workspace's own scope, including its own record.
      database.run('DELETE FROM record WHERE scope = ?', space.key);
      // Removes the invitation token too. Otherwise an old link would lead into a new workspace
      // with the same ID, since the owner key would be the same.
      database.run('DELETE FROM document WHERE owner = ?', space.key);
    };
  });

  const AiFeatures = Space.extend({ aiFeaturesEnabled: z.boolean() });
  routes.signedIn(
    'POST',
    '/me/spaces/toggle_ai_features',
    AiFeatures,
    ({ spaceId, aiFeaturesEnabled }, changes) =>
      changes.set(requireSpace(changes, spaceId, 'toggle_ai_features'), { aiFeaturesEnabled }),
  );

  const Checkboxes = Space.extend({ showCheckboxConfig: z.enum(CheckboxMode) });
  // Requires the same permission as inviting members. The setting is stored under a different name
  // from the one in the request.
  routes.signedIn('POST', '/me/spaces/toggle_checkbox_visibility', Checkboxes, (input, changes) =>
    changes.set(requireSpace(changes, input.spaceId, 'invite_member'), {
      showCheckboxForCards: input.showCheckboxConfig,
    }),
  );
}
