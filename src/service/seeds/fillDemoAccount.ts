import { randomUUID } from 'node:crypto';
import { createAccount } from '../accounts/createAccount';
import { findUser } from '../accounts/findUser';
import { fillBoard, withPositions } from '../boards/fillBoard';
import { createMember } from '../boards/members';
import { keyOf } from '../kinds/RecordKind';
import type { Service } from '../Service';
import type { RecordChanges } from '../storage/RecordChanges';
import { createDemoBoards, DEMO_COLLEAGUES } from './demoContent';
import { fillDemoLists } from './fillDemoLists';

const DAY = 86_400_000;

/** Gives a new account what somebody has after a few weeks: lists, boards, colleagues and a family. */
export function fillDemoAccount(service: Service, user: string): void {
  const { records, database } = service;
  records.write(null, (changes) => {
    fillDemoLists(service, changes, user);
    const colleagues = DEMO_COLLEAGUES.map(
      (person) => findUser(database, person.email) ?? createAccount(database, changes, person),
    );
    fillWorkspace(changes, [user, ...colleagues]);
    fillFamily(changes, [user, ...colleagues.slice(0, 1)]);
  });
}

function fillWorkspace(changes: RecordChanges, people: readonly string[]): void {
  const space = createSpace(changes, 'Kiln & Daughters', 'WORK', people);
  const toDate = (offset: number) => new Date(changes.time + offset * DAY).toISOString().slice(0, 10);
  for (const { content, ...board } of withPositions(createDemoBoards(toDate, people))) {
    const id = randomUUID();
    const members = toMembers(changes, people);
    fillBoard(
      changes,
      changes.create('board', id, keyOf('board', id), { ...board, spaceId: space, members }),
      content,
    );
  }
}

function fillFamily(changes: RecordChanges, people: readonly string[]): void {
  const spaceId = createSpace(changes, 'Lindqvist family', 'FAMILY', people);
  const id = randomUUID();
  const scope = keyOf('groceryBoard', id);
  const members = toMembers(changes, people, 'MEMBER');
  changes.create('groceryBoard', id, scope, { spaceId, name: 'Groceries', position: '8000', members });
  const section = { groceryBoardId: id, groceryCategoryId: 1, name: 'Fruit & vegetables' };
  const grocerySectionId = changes.create('grocerySection', randomUUID(), scope, section).id;
  for (const item of withPositions(['Apples', 'Leeks', 'Lemons'].map((name) => ({ name })))) {
    changes.create('groceryCard', randomUUID(), scope, { ...item, grocerySectionId });
  }
}

function createSpace(
  changes: RecordChanges,
  name: string,
  spaceType: string,
  people: readonly string[],
): string {
  const id = randomUUID();
  changes.create('space', id, keyOf('space', id), { name, spaceType, members: toMembers(changes, people) });
  return id;
}

/** The first one manages it. */
function toMembers(changes: RecordChanges, people: readonly string[], first = 'ADMIN'): object {
  return Object.fromEntries(
    people.map((person, index) => [person, createMember(changes, person, index === 0 ? first : 'MEMBER')]),
  );
}
