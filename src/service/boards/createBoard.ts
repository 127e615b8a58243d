import { z } from 'zod';
import { id, keyOf, type RecordData } from '../kinds/RecordKind';
import { name, text } from '../kinds/texts';
import type { Service } from '../Service';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { inviteOrRequestInvite } from '../updates/inviteOrRequestInvite';
import { requireSpace } from './access';
import { assertBelowSharedBoardLimit, BoardMemberList, toBoardMembers } from './invitations';
import { addMembers, createMember, type Member } from './members';

/** The members of a new board in addition to its creator. */
export const NewBoardMembers = z.object({
  members: BoardMemberList.default([]),
  /** E-mail addresses to invite to both the workspace and the new board. */
  spaceInvites: z.array(z.email()).default([]),
});

export const NewBoard = NewBoardMembers.extend({
  id,
  spaceId: id,
  name,
  description: text.default(''),
  isPrivate: z.boolean().default(false),
  position: text.nullable().default(null),
});

/** The creator becomes the board's admin, whatever level `members` lists. Grocery boards have no admins. */
export function createBoard(
  service: Service,
  changes: RecordChanges,
  kind: 'board' | 'groceryBoard',
  {
    id,
    members,
    spaceInvites,
    ...values
  }: z.output<typeof NewBoardMembers> & RecordData & { readonly id: string },
): StoredRecord {
  const user = changes.user ?? '';
  const space = requireSpace(changes, String(values.spaceId), 'create_board');
  const levelled: Member[] = [
    createMember(changes, user, 'ADMIN'),
    ...toBoardMembers(changes, space, members).filter(({ publicUserId }) => publicUserId !== user),
  ];
  const boardMembers =
    kind === 'board' ? levelled : levelled.map((member) => ({ ...member, permissionLevel: 'MEMBER' }));
  if (boardMembers.length > 1) assertBelowSharedBoardLimit(service, changes, boardMembers);
  const board = changes.create(kind, id, keyOf(kind, id), values);
  addMembers(changes, board, boardMembers);
  inviteOrRequestInvite(service, changes, space, spaceInvites, board);
  return board;
}
