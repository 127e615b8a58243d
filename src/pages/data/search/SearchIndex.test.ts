/*
 * Indexes small test stores and checks which documents a query finds and in what order. `index`
 * runs an update to its end and `find` reduces a search to document IDs, so expectations are plain
 * IDs such as "a:title". The cases go from matching one title, through options and resolved
 * records, to ranking and an index kept across updates.
 */
import { expect, test } from 'vitest';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { SyncStore } from '../../../model/store/SyncStore';
import { createTestStore, writeToTestStore } from '../store/testStore';
import { SearchIndex } from './SearchIndex';
import { resolveSelection } from './UserSearchContext';
import type { SearchBoostConfig, UserSearchOptions } from './UserSearchDocument';

/**
 * Months count from 0, so this is noon on 10 March 2027, local time, whatever the day of the run.
 */
const NOW = new Date(2027, 2, 10, 12).getTime();
const LISTS = [
  { id: 'home', name: 'Home' },
  { id: 'work', name: 'Work' },
];

function index(store: SyncStore, options: UserSearchOptions = {}, searchIndex = new SearchIndex()) {
  // The generator does nothing until it is iterated, so `Array.from` drives the update through all
  // its pauses.
  Array.from(searchIndex.update(store, options, NOW));
  return searchIndex;
}

const find = (searchIndex: SearchIndex, query: string, boost?: SearchBoostConfig) =>
  searchIndex.search(query, boost).map(({ id }) => id);

// Each query term has to begin some term of the text, in any order: "MIL bu" fits "Buy milk", but
// "ilk" doesn't. "234" is found within "A12345", so `tokenizeDocument` has to supply a term that
// starts there.
test.each([
  ['Buy milk', 'MIL bu', true],
  ['Buy milk', 'milk bread', false],
  ['Buy milk', 'ilk', false],
  ['Café in Łódź', 'cafe lodz', true],
  ['Cafe', 'café', true],
  ['İzmir Straße', 'izmir strasse', true],
  ['Call Þórdís O’Connor', 'thordis oconnor', true],
  ["Call O'Connor", 'o’connor', true],
  ['Café ☕\ufe0f', '☕', true],
  ['Café ☕', '☕\ufe0f', true],
  ['Café ☕\ufe0f', '❤\ufe0f', false],
  ['(see "notes")', 'notes', true],
  ['Now !!', '!!', true],
  ['Call 030 555 0142', '5550142', true],
  ['Call 555-0142', '555 0142', true],
  ['Call 555 01 42', '555-0142', true],
  ['Due 2027-03-05', '05', true],
  ['Draft the follow-up', 'follow up', true],
  ['Follow up', 'follow-up', true],
  ['Über-Plan', 'plan', true],
  ['meeting_notes.pdf', 'notes', true],
  ['Invoice A12345', '234', true],
  ['明天买牛奶面包', '牛奶', true],
  ['明天买牛奶面包', '买牛奶面', true],
  ['明天买牛奶面包', '包', true],
  ['明天买牛奶面包', '奶牛', false],
  ['整理PDF文件', 'pdf 文件', true],
  ['Buy milk', ' ', false],
])('"%s" is found by "%s": %s', (title, query, isFound) => {
  const store = createTestStore({ category: LISTS, task: [{ id: 'a', categoryId: 'home', title }] });
  expect(find(index(store), query)).toEqual(isFound ? ['a:title'] : []);
});

/**
 * The shared word lets one query reach whatever the options let through. "cleared" is DONE and
 * "gone" is deleted, so neither is found, nor are "orphan" and "unlisted", which hang on them.
 */
const createFullStore = () =>
  createTestStore({
    category: [...LISTS, { id: 'list', name: 'Kiln' }, { id: 'gone', name: 'Kiln', isDeleted: 1 }],
    label: [{ id: 'label', name: 'Kiln' }],
    task: [
      { id: 'task', categoryId: 'home', title: 'Kiln', note: 'Kiln', dueDate: NOW + 1 },
      { id: 'sub', categoryId: 'home', title: 'Kiln', parentGlobalTaskId: 'task' },
      { id: 'checked', categoryId: 'home', title: 'Kiln', status: TaskStatus.CHECKED },
      { id: 'cleared', categoryId: 'home', title: 'Kiln', status: TaskStatus.DONE },
      { id: 'orphan', categoryId: 'home', title: 'Kiln', parentGlobalTaskId: 'cleared' },
      { id: 'unlisted', categoryId: 'gone', title: 'Kiln' },
    ],
    attachment: [{ id: 'file', globalTaskId: 'sub', displayName: 'kiln.pdf' }],
    board: [{ id: 'board', name: 'Kiln' }],
    section: [{ id: 'section', boardId: 'board' }],
    tag: [{ id: 'tag', boardId: 'board', name: 'Kiln' }],
    card: [{ id: 'card', sectionId: 'section', name: 'Kiln', note: 'Kiln', isChecked: true }],
    cardAttachment: [{ id: 'cardFile', cardId: 'card', displayName: 'kiln.png' }],
    cardChecklist: [{ id: 'checklist', cardId: 'card', name: 'Kiln' }],
    checklistItem: [{ id: 'item', checklistId: 'checklist', name: 'Kiln' }],
  });

// "tags" covers labels too, and "subTasks" covers checklists and their items. Ignoring completed
// records drops the checked card with everything on it. "task" is due one millisecond after NOW,
// hence today but not overdue, and the undated "sub" is found along with it.
test.each<[UserSearchOptions, string]>([
  [
    {},
    'board card:note card:title cardFile checked:title checklist file item label list sub:title tag task:note task:title',
  ],
  [{ ignoreCompleted: true }, 'board file label list sub:title tag task:note task:title'],
  [{ searchSources: ['notes', 'tags'] }, 'card:note label tag task:note'],
  [{ searchSources: ['subTasks'] }, 'checklist item sub:title'],
  [{ searchSources: ['taskTitles', 'subTasks'], searchDateFilter: 'today' }, 'sub:title task:title'],
  [{ searchSources: ['taskTitles', 'subTasks'], searchDateFilter: 'overdue' }, ''],
])('with the options %j it finds %s', (options, expected) => {
  expect(find(index(createFullStore(), options), 'kiln').sort().join(' ')).toBe(expected);
});

test('the attachment of a sub-task leads to the parent task, and a checklist item to its card', () => {
  const store = createFullStore();
  const selections = index(store)
    .search('kiln')
    .map((result) => resolveSelection(result, store));
  expect(selections.find(({ id }) => id === 'file')).toMatchObject({
    task: { id: 'task' },
    category: { id: 'home' },
  });
  expect(selections.find(({ id }) => id === 'item')).toMatchObject({ task: undefined, card: { id: 'card' } });
});

test('open items of the list on screen rank first and completed ones last', () => {
  const task = [
    { id: 'done', categoryId: 'work', title: 'Glaze', status: TaskStatus.CHECKED },
    { id: 'home', categoryId: 'home', title: 'Glaze' },
    { id: 'work', categoryId: 'work', title: 'Glaze' },
  ];
  const searchIndex = index(createTestStore({ category: LISTS, task }));
  // The titles are equal, so only the boost tells them apart: 1, 1 and 0.5, with the tie settled
  // by document order. With "work" on screen, it is 3 for "work", 1 for "home" and 0.5 for "done".
  expect(find(searchIndex, 'gla')).toEqual(['home:title', 'work:title', 'done:title']);
  expect(find(searchIndex, 'gla', { categoryId: 'work' })).toEqual([
    'work:title',
    'home:title',
    'done:title',
  ]);
});

test.each([
  ['plan', 'Planet'],
  ['план', 'Планета'],
])('a whole word ranks above a longer and rarer one in the list on screen: %s', (word, longer) => {
  // Fifty texts make the whole word common: its rarity is about 0.03, against 3.55 for the single
  // "Planet", which keeps 1.21 after its prefix weight of 0.34 and is then tripled for being on
  // screen. Only `FULL_TOKEN_BOOST` puts the fifty first.
  const many = Array.from({ length: 50 }, (_, n) => ({
    id: `t${n}`,
    categoryId: 'home',
    title: `The ${word}`,
  }));
  const task = [{ id: 'longer', categoryId: 'work', title: longer }, ...many];
  const found = find(index(createTestStore({ category: LISTS, task })), word, { categoryId: 'work' });
  expect(found.indexOf('longer:title')).toBe(many.length);
});

test('a kept index returns what a new one would, also after an abandoned update', () => {
  const store = createFullStore();
  const task = Array.from({ length: 250 }, (_, n) => ({
    id: `t${n}`,
    categoryId: 'work',
    title: `Kiln load ${n}`,
  }));
  writeToTestStore(store, { task });
  const kept = index(store, { searchSources: ['notes'] });
  const abandoned = kept.update(store, {}, NOW);
  // The first step stops before any document is stored and the second after 100 of them, which
  // leaves the index half updated.
  abandoned.next();
  abandoned.next();
  // "t1" needs its text indexed anew, "t2" keeps its text but must take on the completed status,
  // and "t3" now names both a task and a card, which the category in the key keeps apart.
  writeToTestStore(store, {
    task: [
      { id: 't1', categoryId: 'work', title: 'Glaze' },
      { id: 't2', categoryId: 'work', title: 'Kiln load 2', status: TaskStatus.CHECKED },
    ],
    card: [{ id: 't3', sectionId: 'section', name: 'Kiln, as a card with the ID of a task' }],
  });
  store.delete('task', 't4');
  index(store, {}, kept);
  // The order is compared too, so removed texts must no longer count towards rarity or average
  // length.
  for (const query of ['kiln', 'glaze']) expect(find(kept, query)).toEqual(find(index(store), query));
  expect(find(kept, 'glaze')).toEqual(['t1:title']);
});
