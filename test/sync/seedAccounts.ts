/*
 * Fills two fresh accounts through the service with data under fixed IDs, which tests can then
 * name directly. The calls build on each other: the space comes before its board, Bob joins the
 * space before the board, and the records are pushed last.
 */
import type { TestDevice } from '../../src/service/testing/TestDevice';

/** Creates tasks a to d for Anna, and a board with cards a to d that she shares with Bob. */
export async function seedAccounts(anna: TestDevice, bob: TestDevice): Promise<void> {
  await anna.post('/me/spaces/create', { id: 'space', name: 'Team' });
  await anna.post('/me/boards/create', { id: 'board', spaceId: 'space', name: 'Plan', position: '8000' });
  await anna.post('/me/spaces/members/add', {
    spaceId: 'space',
    members: [{ memberEmail: 'bob@example.com', permission: 'MEMBER' }],
  });
  await anna.post('/me/boards/members/add', {
    boardId: 'board',
    members: [{ memberPuid: bob.userId, permission: 'MEMBER' }],
  });
  // Takes a category that Anna's device already holds, since none is created here.
  const [list] = anna.all('category');
  const ids = ['a', 'b', 'c', 'd'];
  // Four cards share three sections: card-d has index 3, and 3 % 3 is 0, so it joins card-a in
  // section-a.
  await anna.push({
    task: ids.map((id) => ({
      id: `task-${id}`,
      categoryId: list?.id,
      title: id,
      note: '',
      status: 'UNCHECKED',
    })),
    section: ids.slice(0, 3).map((id) => ({ id: `section-${id}`, boardId: 'board', name: id })),
    card: ids.map((id, i) => ({ id: `card-${id}`, sectionId: `section-${ids[i % 3]}`, name: id })),
    cardChecklist: ids.map((id) => ({ id: `checklist-${id}`, cardId: `card-${id}`, name: id })),
    checklistItem: ids.map((id) => ({ id: `item-${id}`, checklistId: `checklist-${id}`, name: id })),
  });
}
