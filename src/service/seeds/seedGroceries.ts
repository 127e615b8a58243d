import { randomUUID } from 'node:crypto';
import { withPositions } from '../boards/fillBoard';
import { keyOf } from '../kinds/RecordKind';
import { createMembers, type DemoAccount } from './DemoAccount';

export function seedGroceries({ changes, familySpace }: DemoAccount): void {
  const id = randomUUID();
  const scope = keyOf('groceryBoard', id);
  const members = createMembers(changes, familySpace.memberIds, 'MEMBER');
  const board = { spaceId: familySpace.id, name: 'Groceries', position: '8000', members };
  changes.create('groceryBoard', id, scope, board);
  const section = { groceryBoardId: id, groceryCategoryId: 0, name: 'Fruits & vegetables' };
  const grocerySectionId = changes.create('grocerySection', randomUUID(), scope, section).id;
  for (const item of withPositions(['Apples', 'Leeks', 'Lemons'].map((name) => ({ name })))) {
    changes.create('groceryCard', randomUUID(), scope, { ...item, grocerySectionId });
  }
}
