/*
 * Registers the HTTP endpoints with which a signed-in user creates, archives, restores, joins,
 * leaves and configures boards. A handler gets its parsed input and a set of record changes,
 * checks access against the board or its workspace, and then writes through those changes.
 * Creation handlers return a function that reads the response for the user, while others return a
 * value directly or nothing. Because clients repeat requests whose response was lost, several
 * handlers detect work that is already done and succeed without doing it again. Changes in
 * membership go through the shared member helpers, and the remembered levels of former members
 * limit what someone gets on coming back.
 */
import { randomBytes, randomUUID } from 'node:crypto';
import { toMerged } from 'es-toolkit';
import { z } from 'zod';
import { ErrorCode } from '../http/ErrorCode';
import { forbidden, notFound, ServiceError } from '../http/ServiceError';
import { cardKind } from '../kinds/boardKinds';
import { BoardStatus } from '../kinds/enums';
import { id, keyOf } from '../kinds/RecordKind';
import { emoji, text, title } from '../kinds/texts';
import type { Service } from '../Service';
import { isRemoved } from '../storage/RecordChanges';
import { BoardSubscription } from '../updates/notifySubscribers';
import {
  findAlreadyCreated,
  findToLeave,
  hasBoardAccess,
  levelOf,
  requireBoard,
  requireSpace,
} from './access';
import { assertCanLeave } from './assertCanLeave';
import { convertListToBoard } from './convertListToBoard';
import { createBoard, NewBoard } from './createBoard';
import { assertBelowSharedBoardLimit, BoardMemberList, MemberIds, toBoardMembers } from './invitations';
import { addMembers, adminsOf, hasLevels, membershipsOf, membersOf, removeMembers } from './members';
import { readBoardContent } from './readBoardContent';

const Board = z.object({ boardId: id });

/** Accepts the card fields that clients can write. All other fields keep their initial values. */
const CardValues = z.object({
  id: id.optional(),
  sectionId: id,
  ...Object.fromEntries(
    Object.entries(cardKind.fields)
      .filter(([, { writer }]) => writer === 'client')
      .map(([name, { schema }]) => [name, schema.optional()]),
  ),
});

/**
 * Optional parts default to null or an empty list, so a board with only an ID and a name is valid
 * input.
 */
const BoardsWithContent = z.object({
  spaceId: id,
  boards: z.array(
    z.object({
      id,
      name: title,
      emoji: emoji.nullable().default(null),
      members: BoardMemberList.default([]),
      position: text.nullable().default(null),
      sections: z.array(z.object({ id, name: title, position: text.nullable().default(null) })).default([]),
      cards: z.array(CardValues).default([]),
    }),
  ),
});

/**
 * ADMIN is left out, so custom permissions can't be set for admins.
 */
const NonAdminLevel = z.enum(['MEMBER', 'VIEWER']);

/** Routes for creating and archiving boards and for managing their members and settings. */
export function addBoardRoutes(service: Service): void {
  const { routes, reader, formerMembers } = service;

  routes.signedIn('POST', '/me/boards/create', NewBoard, (board, changes, { user }) => {
    // A repeated request skips the creation but still gets the board as its response.
    if (!findAlreadyCreated(changes, 'board', board.id)) createBoard(service, changes, 'board', board);
    return () => reader.read(user, 'board', board.id);
  });

  routes.signedIn(
    'POST',
    '/me/boards/create_multiple_with_descendants',
    BoardsWithContent,
    (input, changes, { user }) => {
      for (const { sections, cards, ...values } of input.boards) {
        // Skips the sections and cards too, so repeating the request adds nothing to a board that
        // already exists.
        if (findAlreadyCreated(changes, 'board', values.id)) continue;
        const board = createBoard(service, changes, 'board', {
          ...values,
          spaceId: input.spaceId,
          spaceInvites: [],
        });
        // Sections come before cards, because a card is accepted only if its section can be found
        // on the board.
        for (const { id, ...section } of sections) {
          if (!changes.find('section', id))
            changes.create('section', id, board.key, { ...section, boardId: board.id });
        }
        for (const { id = randomUUID(), ...card } of cards) {
          // The section ID comes from the client and may belong to another board. Such a card is
          // dropped without an error, as is one whose ID is already taken.
          const isOnBoard = changes.find('section', card.sectionId)?.scope === board.key;
          if (isOnBoard && !changes.find('card', id)) changes.create('card', id, board.key, card);
        }
      }
      return () => {
        // Includes the boards that were skipped above, so a repeated request is answered with
        // their content as well.
        const ids = input.boards.map((board) => board.id);
        const { boards, sections, cards } = readBoardContent(service, user, ids);
        return { board: boards, section: sections, card: cards };
      };
    },
  );

  const FromList = z.object({ boardId: id, categoryId: id, position: text.nullable(), spaceId: id });
  routes.signedIn('POST', '/me/boards/create_from_category', FromList, (input, changes, { user }) => {
    const { boardId: id, categoryId, ...values } = input;
    // The list is read only when the board is new. A repeated request therefore doesn't depend on
    // what has become of the list since.
    if (!findAlreadyCreated(changes, 'board', id)) {
      const list = changes.get('category', categoryId);
      // Someone else's list gets the same answer as a missing one, not a refusal.
      if (list.scope !== keyOf('user', user)) throw notFound('list');
      const name = list.data.name;
      const board = createBoard(service, changes, 'board', {
        ...values,
        id,
        name,
        // Only the user has seen the list. Other members of the workspace could join an open board without being asked.
        isPrivate: true,
        members: [],
        spaceInvites: [],
      });
      convertListToBoard(service, changes, list, board);
    }
    return () => readBoardContent(service, user, [id]);
  });

  routes.signedIn('POST', '/me/boards/archive', Board, ({ boardId }, changes) =>
    changes.remove(requireBoard(changes, boardId, 'archive_board')),
  );

  // Needs the same permission as archiving, so whoever may archive a board may also bring it back.
  routes.signedIn('POST', '/me/boards/restore', Board, ({ boardId }, changes) =>
    changes.set(requireBoard(changes, boardId, 'archive_board'), { status: BoardStatus.ACTIVE }),
  );

  routes.signedIn('GET', '/me/boards/archived', z.object({}), (_, changes, { user }) => {
    // Only what the user can restore.
    const archived = membershipsOf(changes, user).filter(
      (board) =>
        isRemoved(board) && (board.kind !== 'board' || hasBoardAccess(changes, board, 'archive_board')),
    );
    // Copies only the named fields, so members and settings of an archived board aren't sent.
    const list = (kind: string, names: readonly string[]) =>
      archived
        .filter((board) => board.kind === kind)
        .map(({ data }) => Object.fromEntries(names.map((name) => [name, data[name]])));
    const names = ['id', 'spaceId', 'name', 'statusUpdateTime'];
    return { board: list('board', [...names, 'emoji']), groceryBoard: list('groceryBoard', names) };
  });

  routes.signedIn('POST', '/me/boards/join', Board, ({ boardId }, changes, { user }) => {
    // The caller isn't a member yet, so requireBoard would refuse them. Membership of the
    // workspace is what counts here.
    const board = changes.get('board', boardId);
    const space = requireSpace(changes, String(board.data.spaceId));
    if (board.data.isPrivate || isRemoved(board) || levelOf(changes, space) === 'GUEST') throw forbidden();
    // The response to an earlier request was lost, and this board may be the last one that the limit allows.
    if (levelOf(changes, board) !== null) return;
    assertBelowSharedBoardLimit(service, changes, [{ publicUserId: user }]);
    // Joining gives MEMBER at most. Someone who left the board as a VIEWER is a VIEWER again.
    addMembers(changes, board, [formerMembers.createMember(changes, board, user, 'MEMBER')]);
  });

  routes.signedIn('POST', '/me/boards/leave', Board, ({ boardId }, changes, { user }) => {
    const board = findToLeave(changes, 'board', boardId);
    if (!board) return;
    // Must come before the removal, while the user still counts as a member and admin.
    assertCanLeave(user, [board]);
    removeMembers(changes, board, [user]);
  });

  const MembersInput = Board.extend({ members: BoardMemberList });
  routes.signedIn('POST', '/me/boards/members/add', MembersInput, ({ boardId, members }, changes) => {
    const board = requireBoard(changes, boardId, 'add_member_to_board');
    // Adding an admin amounts to choosing levels, so it needs the permission for editing members
    // in addition to the one for adding them.
    if (members.some(({ permission }) => permission === 'ADMIN'))
      requireBoard(changes, boardId, 'edit_members');
    const added = toBoardMembers(changes, changes.get('space', board.data.spaceId), members);
    // People who are already on the board are left out. They keep their current level and don't
    // count towards the limit check.
    const newMembers = added.filter(({ publicUserId }) => !membersOf(board.data)[publicUserId]);
    assertBelowSharedBoardLimit(service, changes, newMembers);
    const mayChooseLevels = hasBoardAccess(changes, board, 'edit_members');
    addMembers(
      changes,
      board,
      newMembers.map((member) => {
        const { permissionLevel } = member;
        if (mayChooseLevels) return member;
        // A caller who can't edit levels can't raise one by adding a former member again: a person
        // who left as VIEWER and is added as MEMBER stays VIEWER.
        return { ...member, permissionLevel: formerMembers.limitLevel(board, member, permissionLevel) };
      }),
    );
  });

  routes.signedIn('POST', '/me/boards/members/update', MembersInput, ({ boardId, members }, changes) => {
    const board = changes.get('board', boardId);
    // An admin who has made themselves a member may repeat the request after a lost response.
    if (levelOf(changes, board) !== null && hasLevels(board, members)) return;
    requireBoard(changes, boardId, 'edit_members');
    // If a member is listed twice, the last entry wins. IDs that aren't on the board have no
    // effect, because only existing members are mapped below.
    const levels = new Map(members.map(({ memberPuid, permission }) => [memberPuid, permission]));
    const changed = Object.values(membersOf(board.data)).map((member) => ({
      ...member,
      permissionLevel: levels.get(member.publicUserId) ?? member.permissionLevel,
    }));
    changes.set(board, {
      members: Object.fromEntries(changed.map((member) => [member.publicUserId, member])),
    });
    // Checks the outcome instead of single entries, so one request can demote the only admin and
    // promote another member. This relies on the board's data already showing the new levels, and
    // on the error discarding the change.
    if (adminsOf(board.data).length === 0)
      throw new ServiceError(400, 'The only admin of a board', ErrorCode.ONLY_BOARD_ADMIN);
  });

  routes.signedIn(
    'POST',
    '/me/boards/members/remove',
    Board.extend({ members: MemberIds }),
    (input, changes) => {
      const board = requireBoard(changes, input.boardId, 'remove_member_from_board');
      // Checks and removes one member at a time, because each removal affects the next check. If a
      // board has two admins and both are listed, the first passes and the second is refused.
      for (const { memberPuid } of input.members) {
        assertCanLeave(memberPuid, [board]);
        removeMembers(changes, board, [memberPuid]);
      }
    },
  );

  const Privacy = Board.extend({ isPrivate: z.boolean() });
  routes.signedIn('POST', '/me/boards/toggle_private', Privacy, ({ boardId, isPrivate }, changes) =>
    changes.set(requireBoard(changes, boardId, 'toggle_private'), { isPrivate }),
  );

  const CustomPermissions = z.partialRecord(
    z.enum(['archive_card', 'delete_card']),
    z.partialRecord(NonAdminLevel, z.boolean()),
  );
  routes.signedIn(
    'POST',
    '/me/boards/custom_permissions',
    Board.extend({ customPermissions: CustomPermissions }),
    ({ boardId, customPermissions }, changes) => {
      // The merge is deep: stored { archive_card: { MEMBER: true } } and input { archive_card: {
      // VIEWER: false } } give { archive_card: { MEMBER: true, VIEWER: false } }.
      const board = requireBoard(changes, boardId, 'toggle_private');
      // Missing entries stay as they are, because another admin may have changed them meanwhile.
      changes.set(board, {
        customPermissions: toMerged(board.data.customPermissions ?? {}, customPermissions),
      });
    },
  );

  const MailSection = Board.extend({ defaultSectionId: id });
  routes.signedIn(
    'POST',
    '/me/boards/enable_email_to_board',
    MailSection,
    ({ boardId, defaultSectionId }, changes) => {
      const board = requireBoard(changes, boardId, 'toggle_email_to_board');
      // The section ID comes from the client, so a section of another board is refused as not
      // found.
      if (changes.get('section', defaultSectionId).scope !== board.key) throw notFound('section');
      // Keeps an existing address, so calling this again only changes the default section.
      // Disabling clears the address, and enabling it afterwards creates a different one.
      const email =
        board.data.emailToBoardAddress ?? `board-${randomBytes(8).toString('hex')}@mail.velmo.example`;
      changes.set(board, { emailToBoardAddress: email, emailToBoardDefaultSection: defaultSectionId });
      return { email };
    },
  );

  routes.signedIn('POST', '/me/boards/disable_email_to_board', Board, ({ boardId }, changes) =>
    changes.set(requireBoard(changes, boardId, 'toggle_email_to_board'), { emailToBoardAddress: null }),
  );

  routes.signedIn('POST', '/me/boards/public_view/enable', Board, ({ boardId }, changes) => {
    const board = requireBoard(changes, boardId, 'toggle_public_view');
    // While the public view is enabled, repeated calls return the same link. Disabling sets it to
    // null, so the next call generates a new link and the old one doesn't come back.
    const url = board.data.publicViewUrl ?? `${service.origin}/web/public/${randomBytes(16).toString('hex')}`;
    changes.set(board, { publicViewUrl: url });
    return { url };
  });

  routes.signedIn('POST', '/me/boards/public_view/disable', Board, ({ boardId }, changes) =>
    changes.set(requireBoard(changes, boardId, 'toggle_public_view'), { publicViewUrl: null }),
  );

  const Subscription = Board.extend({ config: BoardSubscription });
  // No permission is named, so a member of any level can subscribe. A workspace admin who isn't on
  // the board can't, because their extra rights cover only named permissions. The setting is
  // stored for this user alone.
  routes.signedIn(
    'POST',
    '/me/boards/activity/subscribe',
    Subscription,
    ({ boardId, config }, changes, { user }) =>
      changes.setPersonal(user, requireBoard(changes, boardId), { activityNotificationConfig: config }),
  );

  routes.signedIn('POST', '/me/boards/activity/unsubscribe', Board, ({ boardId }, changes, { user }) =>
    changes.setPersonal(user, requireBoard(changes, boardId), { activityNotificationConfig: null }),
  );
}
