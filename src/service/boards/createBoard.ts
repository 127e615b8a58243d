import { z } from 'zod';
import { id, keyOf, type RecordData, text } from '../kinds/RecordKind';
import type { Service } from '../Service';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { inviteOrRequestInvite } from '../updates/inviteOrRequestInvite';
import { requireSpace } from './access';
import { assertBelowSharedBoardLimit, BoardMemberList, toBoardMembers } from './invitations';
import { addMembers, createMember, type Member } from './members';

/** Who is to be on a new board beside the one who makes it. */
export const NewBoardMembers = z.object({
  members: BoardMemberList.default([]),
  /** E-mails of people who join the workspace with it. */
  spaceInvites: z.array(z.email()).default([]),
});

export const NewBoard = NewBoardMembers.extend({
  id,
  spaceId: id,
  name: text,
  description: text.default(''),
  isPrivate: z.boolean().default(false),
  position: text.nullable().default(null),
});

/** Makes a board or grocery board; whoever makes it is its admin, whatever the list of members says. */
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
  const toLevel = (level: string) => (kind === 'board' ? level : 'MEMBER');
  const people: Member[] = [
    createMember(changes, user, toLevel('ADMIN')),
    ...toBoardMembers(changes, space, members).filter(({ publicUserId }) => publicUserId !== user),
  ];
  if (people.length > 1) assertBelowSharedBoardLimit(service, changes, people);
  const board = changes.create(kind, id, keyOf(kind, id), values);
  addMembers(changes, board, people);
  inviteOrRequestInvite(service, changes, space, spaceInvites, board);
  return board;
}
