/*
 * Tests the limits on texts, dates and emoji through both ways into the service. A push with an
 * impossible value must leave the stored one as it was, whereas a direct request must be refused
 * with status 400. All tests share one service, and each starts with a newly signed-in device and
 * the same small board.
 */
import { beforeEach, expect, test } from 'vitest';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';
import type { KindName } from './RecordKind';

const service = await startTestService();
let anna: TestDevice;

beforeEach(async () => {
  anna = await TestDevice.signIn(service.origin);
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });
  // Spaces, boards and custom fields are made by requests, since their kinds can't be created by a
  // push.
  await anna.post('/me/custom_fields/save', { id: 'field', boardId: 'plan', name: 'Field', type: 'TEXT' });
  await anna.push({
    section: [{ id: 'open', boardId: 'plan', name: 'Open' }],
    card: [{ id: 'paint', sectionId: 'open', name: 'Paint', dueDate: '2028-02-29' }],
    customFieldValue: [{ id: 'value', cardId: 'paint', customFieldId: 'field', value: { text: 'Blue' } }],
  });
  await anna.pull();
});

const long = (length: number) => 'x'.repeat(length);

// Each row has a value that is just allowed and one that just isn't, such as 1000 and 1001
// characters. 2028 is a leap year and 2027 isn't, so 29 February is valid only in the first. The
// astronaut is a single visible emoji made of several code points.
test.each<[KindName, string, string, unknown, unknown]>([
  ['card', 'paint', 'note', long(50_000), long(50_001)],
  ['card', 'paint', 'name', long(1000), long(1001)],
  ['section', 'open', 'name', long(100), long(101)],
  ['customFieldValue', 'value', 'value', { text: long(50_000) }, { text: long(50_001) }],
  ['customFieldValue', 'value', 'value', { date: '2028-02-29' }, { date: '2027-02-29' }],
  ['card', 'paint', 'dueDate', '2028-02-29T23:59Z', '2027-02-29'],
  ['card', 'paint', 'startDate', '2028-02-29T23:59', '2028-02-29T24:30'],
  ['card', 'paint', 'dueDate', null, 'tomorrow'],
  ['board', 'plan', 'emoji', '👩🏽‍🚀', '👩🏽‍🚀👩🏽‍🚀'],
])('a %s (%s) keeps its %s if a client pushes an impossible one', async (kind, id, field, valid, invalid) => {
  // Stores the valid value first, so that the test also fails if the limit is too strict.
  await anna.push({ [kind]: [{ ...anna.get(kind, id), [field]: valid }] });
  await anna.push({ [kind]: [{ ...anna.get(kind, id), [field]: invalid }] });

  expect(anna.get(kind, id)?.[field]).toEqual(valid);
});

// In the last row each part has 30,000 characters, fewer than the 50,001 of the row before, but
// together they have 60,000: the limit applies to the whole comment.
test.each([
  ['/me/boards/create', { id: 'next', spaceId: 'team', name: long(101) }],
  ['/me/updates/card/paint/comment', { content: [{ type: 'text', text: long(50_001) }] }],
  ['/me/updates/card/paint/comment', { content: Array(2).fill({ type: 'text', text: long(30_000) }) }],
])('%s refuses a text that is too long', async (path, body) => {
  expect(await anna.request('POST', path, body)).toMatchObject({ status: 400 });
});
