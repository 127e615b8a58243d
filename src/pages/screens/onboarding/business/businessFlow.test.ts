/*
 * Checks the flow's functions without rendering anything: the order of the steps in both
 * directions, the category data, and the data from which boards are created. The first and last
 * tests share boards built at load from the real Bakery entry, so editing that entry can change
 * their results.
 */
import { expect, test } from 'vitest';
import {
  BACK_CHANGES,
  type BusinessFlow,
  CATEGORY_OPTIONS,
  chooseBoard,
  createBoardsData,
  findBundle,
  getStep,
  getSuggestedBoards,
  NEW_BUSINESS_FLOW,
} from './businessFlow';

const bundle = findBundle('Bakery') ?? null;
const organizationType = bundle?.suggestions[0]?.workspaceOrganizationType ?? null;
/**
 * Ids made from the index are predictable, so the expected values can be written out.
 */
const boards = getSuggestedBoards({ ...NEW_BUSINESS_FLOW, suggestionBundle: bundle, organizationType }).map(
  (suggestion, index) => chooseBoard(suggestion, `board${index}`),
);

/**
 * Each entry is what one answered question adds to the flow, in the order of the steps.
 */
const ANSWERS: readonly Partial<BusinessFlow>[] = [
  { teamSize: 'small' },
  { category: 'Bakery', suggestionBundle: bundle, organizationType },
  { boards, organizationTypeSelected: true },
  { boardsSelected: true },
  { sectionsSelected: true },
];

test('each answer leads to the next step, and the back button to the previous one', () => {
  let flow = NEW_BUSINESS_FLOW;
  const steps = [getStep(flow)];
  for (const answer of ANSWERS) {
    flow = { ...flow, ...answer };
    steps.push(getStep(flow));
  }
  expect(steps).toEqual([
    'teamSize',
    'businessCategory',
    'businessOrganization',
    'boards',
    'sections',
    'invite',
  ]);
  // Reversed, the list begins with the step the flow is already in, so slice(1) drops it and
  // "sections" is expected first.
  for (const previous of steps.toReversed().slice(1)) {
    flow = { ...flow, ...BACK_CHANGES[getStep(flow)] };
    expect(getStep(flow)).toBe(previous);
  }
  // The flow is back at the first question here, so this shows that usersInvited outweighs missing
  // answers.
  expect(getStep({ ...flow, usersInvited: true })).toBe('creation');
});

test('every category has ways to organise the work, each with boards that differ in name', () => {
  for (const category of CATEGORY_OPTIONS) {
    const suggestions = findBundle(category)?.suggestions ?? [];
    expect(suggestions.length, category).toBeGreaterThan(1);
    for (const suggestion of suggestions) {
      const titles = suggestion.boards.map(({ boardTitle }) => boardTitle);
      // A set drops duplicates, so equal sizes mean that no title occurs twice. The titles are
      // also the keys of the board options.
      expect(new Set(titles).size, category).toBe(suggestion.boards.length);
    }
  }
  expect(findBundle('bakery')).toBeUndefined();
});

test('boards are created in the chosen order with their sections and members', () => {
  let count = 0;
  // Reversing makes the chosen order differ from the suggested one, so positions taken from the
  // suggestions would fail the test.
  const data = createBoardsData(boards.slice(0, 2).toReversed(), ['ben'], () => `section${++count}`);
  expect(data.map(({ id, position }) => [id, position])).toEqual([
    ['board1', '8000'],
    ['board0', '8004'],
  ]);
  const [first] = data;
  expect(first?.members).toEqual([{ memberPuid: 'ben', permission: 'MEMBER' }]);
  expect(first?.sections.slice(0, 2)).toEqual([
    { id: 'section1', boardId: 'board1', name: 'Monday', position: '8000' },
    { id: 'section2', boardId: 'board1', name: 'Tuesday', position: '8004' },
  ]);
});
