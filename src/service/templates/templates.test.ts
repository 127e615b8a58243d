import { sortBy } from 'es-toolkit';
import { beforeEach, expect, test } from 'vitest';
import { ErrorCode } from '../http/ErrorCode';
import { BasicStatus, BoardView, CardStatus } from '../kinds/enums';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';

const service = await startTestService();
let anna: TestDevice;

beforeEach(async () => {
  anna = await TestDevice.signIn(service.origin);
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
});

const addToSpace = (memberEmail: string, permission: string) =>
  anna.post('/me/spaces/members/add', { spaceId: 'team', members: [{ memberEmail, permission }] });

const fromTemplate = (boardId: string, templateDataKey: string, excludeCardsFromTemplateData = false) =>
  anna.post('/me/boards/create_from_template', {
    boardId,
    spaceId: 'team',
    boardName: 'Mine',
    templateDataKey,
    excludeCardsFromTemplateData,
  });

test('creates a board from every listed template, with and without its cards', async () => {
  const { body } = await anna.request('GET', '/me/boards/templates?spaceId=team');
  expect(body.tags.map(({ id }: { id: string }) => id)).toContain('POPULAR');
  for (const [index, template] of body.templates.entries()) {
    const { templateDataKey, imageUrl } = template.localizedData.en;
    const full = await fromTemplate(`full-${index}`, templateDataKey);
    expect(full.boards).toMatchObject([
      { name: 'Mine', webPreferredView: template.webDefaultView, emoji: template.emoji },
    ]);
    expect(full.sections.length).toBeGreaterThan(1);
    expect(full.cards.length).toBeGreaterThan(0);
    // A Gantt chart shows only cards with dates.
    const undated = full.cards.filter(({ dueDate }: { dueDate: string | null }) => !dueDate);
    if (template.webDefaultView === BoardView.TIMELINE) expect(undated).toEqual([]);
    expect((await fromTemplate(`empty-${index}`, templateDataKey, true)).cards).toEqual([]);
    expect((await fetch(imageUrl)).headers.get('Content-Type')).toBe('image/svg+xml');
  }
  const unknown = { boardId: 'x', spaceId: 'team', boardName: 'X', templateDataKey: 'data/none.json' };
  expect((await anna.request('POST', '/me/boards/create_from_template', unknown)).status).toBe(404);
});

test('saves a workspace template that neither strangers nor guests can use', async () => {
  await fromTemplate('plan', 'data/board_team_management.json');
  const saved = { boardId: 'plan', name: 'Our way', desc: '', templateType: 'content' };
  await anna.post('/me/boards/templates/create', saved);
  const { body } = await anna.request('GET', '/me/boards/templates?spaceId=team');
  expect(body.templates[0]).toMatchObject({
    tags: ['WORKSPACE_TEMPLATES'],
    workspaceTemplateType: 'content',
  });
  const { templateDataKey } = body.templates[0].localizedData.en;

  const copy = await fromTemplate('copy', templateDataKey);
  expect(copy.cards).toHaveLength(4);
  expect(copy.tags).toHaveLength(2);

  const eve = await TestDevice.signIn(service.origin, 'eve@example.com');
  await eve.post('/me/spaces/create', { id: 'eves', name: 'Eves' });
  const stolen = { boardId: 'stolen', spaceId: 'eves', boardName: 'Mine', templateDataKey };
  expect((await eve.request('POST', '/me/boards/create_from_template', stolen)).status).toBe(403);
  await addToSpace('eve@example.com', 'GUEST');
  expect((await eve.request('POST', '/me/boards/create_from_template', stolen)).status).toBe(403);
});

test('a template that is saved again after a lost response exists once, with the latest name', async () => {
  await fromTemplate('plan', 'data/board_team_management.json');
  const saved = { boardId: 'plan', templateId: 'ours', desc: '', templateType: 'content' };
  await anna.post('/me/boards/templates/create', { ...saved, name: 'Our way' });
  await anna.post('/me/boards/templates/create', { ...saved, name: 'Our new way' });
  const { body } = await anna.request('GET', '/me/boards/templates?spaceId=team');
  const own = body.templates.filter(({ tags }: { tags: string[] }) => tags.includes('WORKSPACE_TEMPLATES'));
  expect(own).toMatchObject([{ localizedData: { en: { title: 'Our new way' } } }]);

  const eve = await TestDevice.signIn(service.origin, 'eve@example.com');
  await eve.post('/me/spaces/create', { id: 'eves', name: 'Eves' });
  await eve.post('/me/boards/create', { id: 'evil', spaceId: 'eves', name: 'Evil' });
  const stolen = { ...saved, boardId: 'evil', name: 'Stolen' };
  expect((await eve.request('POST', '/me/boards/templates/create', stolen)).status).toBe(403);
});

test('the cards of a workspace template keep the values of their custom fields', async () => {
  await fromTemplate('plan', 'data/board_job_applications.json');
  await anna.post('/me/boards/templates/create', {
    boardId: 'plan',
    name: 'Our way',
    desc: '',
    templateType: 'content',
  });
  const { body } = await anna.request('GET', '/me/boards/templates?spaceId=team');
  const copy = await fromTemplate('copy', body.templates[0].localizedData.en.templateDataKey);
  await anna.pull();
  const values = anna.all('customFieldValue').filter(({ cardId }) => cardId === copy.cards[0].id);
  expect(values).toMatchObject([{ value: { rating: 4 } }]);
  expect(anna.get('customField', values[0]?.customFieldId as string)).toMatchObject({
    boardId: 'copy',
    name: 'Rating',
  });
});

test('a board made from a workspace template has the custom fields and columns in the same order', async () => {
  const names = ['Price', 'Customer', 'Size', 'Glaze', 'Kiln', 'Shelf'];
  await anna.post('/me/boards/create', { id: 'orders', spaceId: 'team', name: 'Orders' });
  // As in a list that members have edited, the fields aren't sent in this order.
  for (const [index, name] of [...names.entries()].reverse()) {
    const field = {
      id: name,
      boardId: 'orders',
      name,
      type: 'TEXT',
      position: '8000',
      creationDate: index + 1,
    };
    await anna.post('/me/custom_fields/save', field);
  }
  const columns = [
    { name: 'title' },
    { customFieldId: 'Kiln' },
    { name: 'tags' },
    { customFieldId: 'Price' },
  ];
  await anna.push({ board: [{ id: 'orders', tableViewConfig: { columns } }] });
  const saved = { boardId: 'orders', name: 'Orders', desc: '', templateType: 'workflow_only' };
  await anna.post('/me/boards/templates/create', saved);
  const { body } = await anna.request('GET', '/me/boards/templates?spaceId=team');
  await fromTemplate('copy', body.templates[0].localizedData.en.templateDataKey);
  await anna.pull();
  const fields = anna.all('customField').filter(({ boardId }) => boardId === 'copy');
  expect(new Set(fields.map(({ creationDate }) => creationDate)).size).toBe(names.length);
  expect(sortBy(fields, ['creationDate']).map(({ name }) => name)).toEqual(names);
  const copy = anna.get('board', 'copy') as { tableViewConfig: { columns: typeof columns } };
  const readName = ({ name, customFieldId }: { name?: string; customFieldId?: string }) =>
    name ?? fields.find(({ id }) => id === customFieldId)?.name;
  expect(copy.tableViewConfig.columns.map(readName)).toEqual(['title', 'Kiln', 'tags', 'Price']);
});

test('the cards of a workspace template keep their files, checklists and who is assigned to the items', async () => {
  await anna.post('/me/boards/create', { id: 'party', spaceId: 'team', name: 'Party' });
  await anna.push({
    section: [{ id: 'open', boardId: 'party', name: 'Open', position: '8000' }],
    card: [{ id: 'food', sectionId: 'open', name: 'Food', position: '8000' }],
    cardChecklist: [
      { id: 'butcher', cardId: 'food', name: 'Butcher', position: '8000' },
      { id: 'market', cardId: 'food', name: 'Market', position: '9000' },
    ],
    checklistItem: [
      { id: 'ham', checklistId: 'butcher', name: 'Ham', position: '8000', owners: [anna.userId] },
      { id: 'figs', checklistId: 'market', name: 'Figs', position: '8000' },
    ],
    cardAttachment: [
      { id: 'second', cardId: 'food', displayName: 'Wine.pdf', url: 'https://a.example/2', creationDate: 2 },
      { id: 'first', cardId: 'food', displayName: 'Menu.pdf', url: 'https://a.example/1', creationDate: 1 },
    ],
  });
  const saved = { boardId: 'party', name: 'Party', desc: '', templateType: 'content_and_users' };
  await anna.post('/me/boards/templates/create', saved);
  const { body } = await anna.request('GET', '/me/boards/templates?spaceId=team');
  const copy = await fromTemplate('copy', body.templates[0].localizedData.en.templateDataKey);
  await anna.pull();
  const lists = anna.all('cardChecklist').filter(({ cardId }) => cardId === copy.cards[0].id);
  const items = lists.map(({ id, name }) => [
    name,
    anna.all('checklistItem').filter(({ checklistId }) => checklistId === id),
  ]);
  expect(items).toMatchObject([
    ['Butcher', [{ name: 'Ham', owners: [anna.userId] }]],
    ['Market', [{ name: 'Figs', owners: [] }]],
  ]);
  const files = anna.all('cardAttachment').filter(({ cardId }) => cardId === copy.cards[0].id);
  expect(sortBy(files, ['creationDate'])).toMatchObject([
    { displayName: 'Menu.pdf', url: 'https://a.example/1' },
    { displayName: 'Wine.pdf', url: 'https://a.example/2' },
  ]);
});

test('two members can delete the same workspace template, which then creates no more boards', async () => {
  await fromTemplate('plan', 'data/board_team_management.json');
  const saved = { boardId: 'plan', name: 'Our way', desc: '', templateType: 'content' };
  await anna.post('/me/boards/templates/create', saved);
  const { body } = await anna.request('GET', '/me/boards/templates?spaceId=team');
  const templateId = body.templates[0].id;
  await anna.post('/me/boards/templates/delete', { templateId });
  await anna.post('/me/boards/templates/delete', { templateId });
  const copy = { boardId: 'copy', spaceId: 'team', boardName: 'Copy', templateDataKey: templateId };
  expect((await anna.request('POST', '/me/boards/create_from_template', copy)).status).toBe(404);
});

test("a template's assignees join its boards, unless they have left the workspace", async () => {
  const { body } = await anna.request('GET', '/me/boards/templates');
  await fromTemplate('plan', body.templates[0].localizedData.en.templateDataKey);
  await addToSpace('bob@example.com', 'MEMBER');
  const members = [{ memberPuid: 'bob@example.com', permission: 'MEMBER' }];
  await anna.post('/me/boards/members/add', { boardId: 'plan', members });
  await anna.pull();
  await anna.push({ card: anna.all('card').map((card) => ({ ...card, owners: ['bob@example.com'] })) });
  const saved = { boardId: 'plan', name: 'Ours', desc: '', templateType: 'content_and_users' };
  await anna.post('/me/boards/templates/create', saved);
  const { templateDataKey } = (await anna.request('GET', '/me/boards/templates?spaceId=team')).body
    .templates[0].localizedData.en;

  const copy = await fromTemplate('copy', templateDataKey);
  expect(Object.keys(copy.boards[0].members)).toEqual([anna.userId, 'bob@example.com']);
  expect(copy.cards[0].owners).toEqual(['bob@example.com']);
  expect(Object.keys((await fromTemplate('empty', templateDataKey, true)).boards[0].members)).toHaveLength(1);

  const bob = await TestDevice.signIn(service.origin, 'bob@example.com');
  expect((await fromTemplate('claimed', templateDataKey)).cards[0].owners).toEqual([bob.userId]);

  await anna.post('/me/spaces/members/remove', { spaceId: 'team', members: [{ memberPuid: bob.userId }] });
  const later = await fromTemplate('later', templateDataKey);
  expect([Object.keys(later.boards[0].members), later.cards[0].owners]).toEqual([[anna.userId], []]);
});

test("creates a family's board and grocery board in one request", async () => {
  const response = await anna.post('/me/boards/create_multiple_from_template', {
    spaceId: 'team',
    boards: [{ id: 'home', position: '8000', templateDataKey: 'family_templates/en__home_projects.json' }],
    groceryBoards: [{ id: 'shop', name: 'Groceries' }],
    members: [],
  });
  await anna.pull();
  expect(response.boards).toMatchObject([{ name: 'Home projects' }]);
  expect(response.groceryBoard).toMatchObject([
    { members: { [anna.userId]: { permissionLevel: 'MEMBER' } } },
  ]);
  expect(anna.get('space', 'team')).toMatchObject({
    currentUserBoards: { home: true },
    currentUserGroceryBoards: { shop: true },
  });
  expect(await anna.request('POST', '/me/grocery_boards/leave', { groceryBoardId: 'shop' })).toMatchObject({
    status: 400,
    body: { error_code: ErrorCode.ONLY_BOARD_MEMBER },
  });
});

test('creates boards together with the given sections and cards', async () => {
  const response = await anna.post('/me/boards/create_multiple_with_descendants', {
    spaceId: 'team',
    boards: [
      {
        id: 'plan',
        name: 'Plan',
        emoji: '🌱',
        position: '8000',
        sections: [{ id: 'open', boardId: 'plan', name: 'Open', position: '8000' }],
        cards: [{ id: 'one', sectionId: 'open', name: 'One', owners: [anna.userId] }],
      },
    ],
  });
  expect(response).toMatchObject({
    board: [{ id: 'plan', emoji: '🌱' }],
    section: [{ id: 'open', boardId: 'plan' }],
    card: [{ id: 'one', name: 'One', owners: [anna.userId], status: CardStatus.ACTIVE }],
  });
});

test('converts a list to a private board', async () => {
  const label = anna.all('label')[0]?.id;
  await anna.push({ category: [{ id: 'garden', name: 'Garden' }] });
  await anna.push({
    task: [
      { id: 'b', categoryId: 'garden', title: 'Water', position: '9000' },
      { id: 'a', categoryId: 'garden', title: 'Dig', position: '8000', labels: [label] },
    ],
  });

  const input = { boardId: 'plot', categoryId: 'garden', position: '8000', spaceId: 'team' };
  const response = await anna.post('/me/boards/create_from_category', input);
  await anna.pull();

  expect(response).toMatchObject({
    boards: [{ name: 'Garden', isPrivate: true }],
    sections: [{ name: 'Garden' }],
    tags: [{ name: 'Priority' }],
  });
  expect(response.cards).toMatchObject([{ name: 'Dig', tags: [response.tags[0].id] }, { name: 'Water' }]);
  expect(anna.get('category', 'garden')).toMatchObject({ isDeleted: true });
  expect(anna.all('task').map(({ status }) => status)).toEqual(['DELETED', 'DELETED']);
});

test('deleting a custom field also deletes its values', async () => {
  await fromTemplate('plan', 'data/board_team_management.json');
  await anna.pull();
  const cardId = anna.all('card')[0]?.id;
  const field = { id: 'size', boardId: 'plan', name: 'Size', type: 'NUMBER', properties: null };
  expect(await anna.post('/me/custom_fields/save', field)).toMatchObject({
    name: 'Size',
    status: BasicStatus.ACTIVE,
  });
  await anna.push({ customFieldValue: [{ id: 'v', cardId, customFieldId: 'size', value: { number: 3 } }] });
  expect(anna.get('customFieldValue', 'v')).toMatchObject({ value: { number: 3 } });

  await anna.post('/me/custom_fields/delete', { id: 'size' });
  await anna.pull();
  expect(anna.get('customField', 'size')).toMatchObject({ status: BasicStatus.DELETED });
  expect((await TestDevice.signIn(service.origin)).all('customFieldValue')).toEqual([]);
});
