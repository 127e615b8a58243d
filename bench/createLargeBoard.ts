/*
 * Builds a demo account with a large board for the benchmarks to run on. The board is created by a
 * request, then its records are generated in memory and pushed kind by kind, parents before the
 * records that refer to them. Names, tags, owners and date offsets follow from indexes, so the
 * distribution is the same on each run, while IDs are random and dates count from today. The
 * returned card IDs keep the generated grouping, so a caller can find a card by its section and
 * place.
 */
import { randomUUID } from 'node:crypto';
import { chunk, range } from 'es-toolkit';
import { ChecklistItemStatus } from '../src/service/kinds/enums';
import type { KindName, RecordData } from '../src/service/kinds/RecordKind';
import { TestDevice } from '../src/service/testing/TestDevice';
import { TestAccount } from '../test/app/TestAccount';

const SECTION_COUNT = 20;
const CARD_COUNT = 5_000;
const ITEMS_PER_CHECKLIST = 4;
const BATCH_SIZE = 2_000;
const DAY_MS = 86_400_000;
const TAG_COLORS = ['#fd7a4c', '#ff3d56', '#0080ff', '#2dc2a8', '#e140e1', '#9940de', '#ffb900', '#0da5f3'];
const TITLES = [
  'Trim the bowls',
  'Mix a new batch of the ash glaze and label it',
  'Order clay',
  'Pack the vase for Oslo',
];

export interface LargeBoard {
  /** The demo account. Close it when done. */
  readonly account: TestAccount;
  /** A device of another member of the board, which has pulled all of its records. */
  readonly colleague: TestDevice;
  readonly boardId: string;
  readonly name: string;
  /** The card IDs of each section, in display order. */
  readonly cardIds: readonly (readonly string[])[];
}

/**
 * Index 0 gives 1000 and index 249, the last card of a section, gives 1f90. The strings keep four
 * digits, and so sort correctly as text, up to index 3839.
 */
const getPosition = (index: number) => (0x1000 + index * 16).toString(16);

/**
 * Creates the demo account with an additional board of 5,000 cards in 20 sections. Every card has tags, three
 * in four have assignees, half have dates, and a third have a checklist.
 */
export async function createLargeBoard(): Promise<LargeBoard> {
  const account = await TestAccount.create({ seed: 'demo' });
  const { device } = account;
  const model = device.all('board')[0];
  if (!model) throw new Error('The demo account has no board');
  const members = Object.values(model.members as Record<string, { publicUserId: string; email: string }>);
  const [boardId, name] = [randomUUID(), 'Large board'];
  await device.post('/me/boards/create', {
    id: boardId,
    name,
    spaceId: model.spaceId,
    position: 'f000',
    members: members.map(({ publicUserId }) => ({ memberPuid: publicUserId, permission: 'MEMBER' })),
  });

  // Positions restart with each call, so every section numbers its own cards. Values from
  // getValues come last and would replace a generated ID or position.
  const create = (count: number, getValues: (index: number) => RecordData) =>
    range(count).map((index) => ({ id: randomUUID(), position: getPosition(index), ...getValues(index) }));
  // Wraps around at the end of the items. Card 7 of a section gets 1 + 7 % 3 = 2 tags, which are
  // those at indexes 7 and 0.
  const pick = <Item>(items: readonly Item[], start: number, count: number) =>
    range(count).map((offset) => items[(start + offset) % items.length] as Item);
  const getDate = (days: number) => new Date(Date.now() + days * DAY_MS).toISOString().slice(0, 10);

  const tag = create(TAG_COLORS.length, (i) => ({ boardId, name: `Tag ${i + 1}`, color: TAG_COLORS[i] }));
  const section = create(SECTION_COUNT, (i) => ({ boardId, name: `Section ${i + 1}` }));
  // Even cards get dates that repeat every 60 cards: card 0 started 22 days ago and was due 20
  // days ago, while card 58 starts in 36 days and is due in 38. For odd cards, spreading false
  // adds no fields.
  const cardsBySection = section.map(({ id: sectionId }, column) =>
    create(CARD_COUNT / SECTION_COUNT, (i) => ({
      sectionId,
      name: `${TITLES[i % TITLES.length]} ${column + 1}.${i + 1}`,
      tags: pick(tag, i, 1 + (i % 3)).map(({ id }) => id),
      owners: pick(members, i + column, [1, 2, 1, 0][i % 4] ?? 0).map(({ publicUserId }) => publicUserId),
      isChecked: i % 10 === 9,
      ...(i % 2 === 0 && { startDate: getDate((i % 60) - 22), dueDate: getDate((i % 60) - 20) }),
    })),
  );
  const card = cardsBySection.flat();
  const cardChecklist = card
    .filter((_, i) => i % 3 === 0)
    .flatMap(({ id: cardId }) => create(1, () => ({ cardId, name: 'Checklist' })));
  const checklistItem = cardChecklist.flatMap(({ id: checklistId }) =>
    create(ITEMS_PER_CHECKLIST, (i) => ({
      checklistId,
      name: `Step ${i + 1}`,
      status: i === 0 ? ChecklistItemStatus.CHECKED : ChecklistItemStatus.UNCHECKED,
    })),
  );

  // The order of the keys is the order of pushing.
  const records = { tag, section, card, cardChecklist, checklistItem };
  for (const [kind, items] of Object.entries(records)) {
    for (const batch of chunk(items, BATCH_SIZE)) await device.push({ [kind]: batch });
    // A push does not have to throw when a record is refused, so the device is asked for each one
    // afterwards.
    const refused = items.filter(({ id }) => !device.get(kind as KindName, id));
    if (refused.length > 0) throw new Error(`The service refused ${refused.length} records of kind ${kind}`);
  }

  const other = members.find(({ email }) => email !== account.email);
  if (!other) throw new Error('The demo board has no other member');
  const colleague = await TestDevice.signIn(account.service.origin, other.email);
  const cardIds = cardsBySection.map((cards) => cards.map(({ id }) => id));
  return { account, colleague, boardId, name, cardIds };
}
