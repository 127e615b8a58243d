import { randomUUID } from 'node:crypto';
import { withPositions } from '../boards/fillBoard';
import { GroceryCardStatus } from '../kinds/enums';
import { keyOf } from '../kinds/RecordKind';
import { createMembers, type DemoAccount } from './DemoAccount';

/** An item that starts with "✓ " is checked. */
const DEMO_SECTIONS = [
  { groceryCategoryId: 0, name: 'Fruits & vegetables', items: ['Apples', 'Leeks', 'Lemons'] },
  { groceryCategoryId: 2, name: 'Bread & bakery', items: ['Rye bread', '✓ Crispbread'] },
  { groceryCategoryId: 4, name: 'Beverages', items: ['Coffee beans', 'Apple juice'] },
  { groceryCategoryId: 7, name: 'Pantry', items: ['Olive oil', 'Chickpeas', 'Red lentils', '✓ Oats'] },
  { groceryCategoryId: 12, name: 'Household essentials', items: ['Dish soap', 'Candles'] },
];

export function seedGroceries({ changes, familySpace }: DemoAccount): void {
  const groceryBoardId = randomUUID();
  const scope = keyOf('groceryBoard', groceryBoardId);
  const members = createMembers(changes, familySpace.memberIds, 'MEMBER');
  const board = { spaceId: familySpace.id, name: 'Groceries', position: '8000', members };
  changes.create('groceryBoard', groceryBoardId, scope, board);
  for (const { items, ...section } of DEMO_SECTIONS) {
    const values = { ...section, groceryBoardId };
    const grocerySectionId = changes.create('grocerySection', randomUUID(), scope, values).id;
    for (const { item, position } of withPositions(items.map((item) => ({ item })))) {
      changes.create('groceryCard', randomUUID(), scope, {
        name: item.replace('✓ ', ''),
        status: item.startsWith('✓ ') ? GroceryCardStatus.CHECKED : GroceryCardStatus.ACTIVE,
        position,
        grocerySectionId,
      });
    }
  }
}
