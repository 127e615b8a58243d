import { z } from 'zod';
import { id, keyOf, type RecordData, text } from '../kinds/RecordKind';
import type { Service } from '../Service';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { inviteOrAsk } from '../updates/inviteOrAsk';
import { addMembers, createMember, type Member } from './members';
import { assertRoomForBoards, BoardPeople, toBoardMembers } from './people';
import { openSpace } from './rights';

/** Who is to be on a new board beside the one who makes it. */
export const NewBoardPeople = z.object({
  members: BoardPeople.default([]),
  /** E-mails of people who join the workspace with it. */
  spaceInvites: z.array(z.email()).default([]),
});

export const NewBoard = NewBoardPeople.extend({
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
  }: z.output<typeof NewBoardPeople> & RecordData & { readonly id: string },
): StoredRecord {
  const user = changes.user ?? '';
  const space = openSpace(changes, String(values.spaceId), 'create_board');
  const toLevel = (level: string) => (kind === 'board' ? level : 'MEMBER');
  const people: Member[] = [
    createMember(changes, user, toLevel('ADMIN')),
    ...toBoardMembers(changes, space, members).filter(({ publicUserId }) => publicUserId !== user),
  ];
  if (people.length > 1) assertRoomForBoards(service, changes, people);
  const board = changes.create(kind, id, keyOf(kind, id), values);
  addMembers(changes, board, people);
  inviteOrAsk(service, changes, space, spaceInvites, board);
  return board;
}
