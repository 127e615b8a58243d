/*
 * Runs the form feature end to end against one test service that the tests share. Before each
 * test, anna signs in anew and sets up a board with two sections, so a test only has to add its
 * own tags and custom fields, save a form and publish it. Visitors are plain fetch calls to the
 * public page, while anna reads the outcome as a board member. That split lets a test check both
 * what a visitor is told and what ends up on the board.
 */
import { beforeEach, expect, test } from 'vitest';
import { FormStatus } from '../kinds/enums';
import type { RecordData } from '../kinds/RecordKind';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';
import { MAX_FILES_SIZE } from './readAnswers';

const service = await startTestService();

/**
 * Replaced before each test. The helpers below read this variable when they are called, so they
 * act for the device of the current test.
 */
let anna: TestDevice;

const section = (id: string, position: string) => ({ id, boardId: 'plan', name: id, position });

// The order matters: the board names the space it belongs to, and the sections name the board.
beforeEach(async () => {
  anna = await TestDevice.signIn(service.origin);
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });
  await anna.push({ section: [section('first', '1'), section('orders', '2')] });
});

/**
 * Builds one entry of a form's layout. The first argument serves as both ID and label, and
 * `values` is spread last, so it can replace either. For example, question('When?', 'dueDate', {
 * id: 'when' }) keeps the label "When?" but is answered under "when".
 */
const question = (id: string, field: string, values: object = {}) => ({
  id,
  field,
  alias: id,
  required: false,
  ...values,
});

/**
 * Creates the form or saves over it, since the ID is fixed. `config` is spread last and can
 * override the shared settings. The markup in the name lets tests see where it is escaped, and the
 * target is the second section, so a card that merely landed in the first one would be noticed.
 */
async function saveForm(layout: readonly object[], config: object = {}): Promise<RecordData> {
  const nameField = { id: 'title', alias: 'What?' };
  const shared = { nameField, targetSectionId: 'orders', layout, ...config };
  return anna.post('/me/boards/forms/save', {
    id: 'form',
    boardId: 'plan',
    name: 'Order <b>',
    status: 1,
    config: shared,
  });
}

/**
 * Passing false publishes the form: the first test gets PUBLISHED back for it. Read the argument
 * as the state before the switch, not as the state wanted.
 */
const togglePublish = (isActive: boolean) =>
  anna.post('/me/boards/forms/toggle_publish', { formId: 'form', isActive });

/**
 * `query` is appended after the form's ID, so it has to start with "&".
 */
const openPage = (query = '') => fetch(`${service.origin}/forms/?id=form${query}`);

/**
 * Answers the form as a visitor without a session. The submission ID is fixed, and the card gets
 * it as its own ID, so two calls in one test count as the same submission sent twice. The language
 * matters for how amounts and phone numbers are read.
 */
async function submit(
  answers: Record<string, string | readonly (string | File)[]>,
  language = 'en-US,en;q=0.5',
) {
  const body = new FormData();
  // Wrapping and flattening treats a single value as a list of one. A list is sent as repeated
  // fields with the same name, the way a browser sends several chosen tags or files.
  for (const [name, values] of Object.entries(answers))
    for (const value of [values].flat()) body.append(name, value as string);
  const url = `${service.origin}/forms/?id=form&submission=new-card`;
  // The content type is not set here, because fetch has to add it together with the multipart
  // boundary that it generates.
  const headers = { 'Accept-Language': language };
  const response = await fetch(url, { method: 'POST', body, headers });
  // Tests look for the new card on anna's device right after this call, so the device has to catch
  // up first.
  await anna.pull();
  // biome-ignore lint/suspicious/noExplicitAny: the response is only compared
  return { status: response.status, body: (await response.json()) as any };
}

test('a form is public only while it is published, has not expired and has a section for its cards', async () => {
  await saveForm([question('When?', 'dueDate', { id: 'when', required: true })]);
  // Closed means more than a hidden page: a direct POST must fail too, and no card may come of it.
  const expectClosed = async () => {
    expect((await openPage()).status).toBe(404);
    expect(await submit({ title: 'Bowl', when: '2027-03-01' })).toMatchObject({ status: 404 });
    expect(anna.all('card')).toEqual([]);
  };
  // Saving alone doesn't open the form to visitors. The preview in the next step shows that the
  // form exists and that the 404 comes from its state.
  await expectClosed();
  expect((await openPage('&preview=1')).status).toBe(200);

  expect(await togglePublish(false)).toMatchObject({ status: FormStatus.PUBLISHED });
  // The heading must contain the name in escaped form. The pattern uses [\s\S] because a dot would
  // stop at the first line break between heading and question.
  const page = await openPage();
  expect(page.status).toBe(200);
  expect(await page.text()).toMatch(/<h1>Order &lt;b&gt;<\/h1>[\s\S]*When\?/);

  // Saving an outdated copy changes the content, but doesn't unpublish the form.
  expect(await saveForm([], { expirationTime: 1 })).toMatchObject({ status: FormStatus.PUBLISHED });
  // The form is still published here, so the expiration time of 1, a moment long past, is what
  // closes it.
  await expectClosed();
  // Sends a config without the expiration time, so that the next check is about the sections.
  await saveForm([]);
  // Changes both sections, not just the target "orders". Each keeps its other values, because the
  // current record is spread before the new status.
  await anna.push({
    section: [section('first', '1'), section('orders', '2')].map((item) => ({
      ...anna.get('section', item.id),
      status: 1,
    })),
  });
  await expectClosed();
});

test('the answers become a card with tags, files and custom field values, once for each submission', async () => {
  // The tag has to be on the board before the form is opened: a tags question without any tags to
  // choose from is left out.
  await anna.push({ tag: [{ id: 'red', boardId: 'plan', name: 'red', position: '1' }] });
  const dropdownOptions = [{ id: 'm', name: 'Medium', color: '' }];
  // Maps the ID of each custom field, which is also its name, to its type. There are two links
  // because one answer is a full URL and the other lacks the scheme.
  const types = {
    Price: 'CURRENCY',
    Size: 'DROPDOWN',
    Phone: 'PHONE',
    Done: 'PROGRESS',
    Site: 'LINK',
    Shop: 'LINK',
    Notes: 'TEXT',
  };
  for (const [id, type] of Object.entries(types))
    await anna.post('/me/custom_fields/save', {
      id,
      boardId: 'plan',
      name: id,
      type,
      properties: { dropdownOptions },
    });
  // The last question is required, but its custom field was never created. listQuestions drops it,
  // so it can't block the visitor; if it were kept, both submissions below would fail with 400.
  await saveForm([
    question('due', 'dueDate'),
    question('start', 'startDate'),
    question('note', 'note'),
    question('tags', 'tags'),
    question('files', 'files'),
    ...Object.keys(types).map((id) => question(`q-${id}`, 'customField', { customFieldId: id })),
    question('gone', 'customField', { customFieldId: 'deleted', required: true }),
  ]);
  await togglePublish(false);

  // Several values differ from what is stored: the title has spaces around it, the note has a
  // Windows line break, the phone number has spaces and the blank text must leave no value behind.
  // The currency travels in a field of its own, named after the question with ".unit" added.
  const answers = {
    title: ' Bowl ',
    due: '2027-03-05',
    start: '2027-03-01',
    note: 'a\r\nb',
    tags: ['red'],
    files: [new File(['sketch'], 'bowl.txt', { type: 'text/plain' })],
    'q-Price': '12.5',
    'q-Price.unit': 'EUR',
    'q-Size': 'm',
    'q-Phone': '+47 12 34 56 78',
    'q-Done': '45',
    'q-Site': 'https://bowl.example',
    'q-Shop': 'www.bowl.example/shop',
    'q-Notes': '',
  };
  expect((await submit(answers)).status).toBe(200);
  // A repeated submission, such as a retry after a lost response, is answered like the first one
  // but must not add a second card.
  expect((await submit(answers)).status).toBe(200);

  expect(anna.all('card')).toHaveLength(1);
  expect(anna.get('card', 'new-card')).toMatchObject({
    name: 'Bowl',
    dueDate: '2027-03-05',
    startDate: '2027-03-01',
    note: 'a\nb',
    tags: ['red'],
    sectionId: 'orders',
    hasUnreadActivity: true,
  });
  // Turned into an object so that the order of the records doesn't matter. The comparison is
  // exact, so a stored value for the empty Notes answer would fail it.
  const values = anna.all('customFieldValue').map(({ customFieldId, value }) => [customFieldId, value]);
  expect(Object.fromEntries(values)).toEqual({
    Price: { currency: 'EUR', amount: 12.5 },
    Size: { dropdownOption: 'm' },
    Phone: { phone: '+4712345678' },
    Done: { progress: 45 },
    Site: { displayName: 'https://bowl.example', url: 'https://bowl.example/' },
    Shop: { displayName: 'www.bowl.example/shop', url: 'https://www.bowl.example/shop' },
  });
  // The size of 6 is the number of bytes in "sketch". Downloading the file as well shows that its
  // content outlived the request, after which the leftover uploads are discarded.
  const [file] = anna.all('cardAttachment');
  expect(file).toMatchObject({ cardId: 'new-card', displayName: 'bowl.txt', fileSize: 6 });
  expect(await (await fetch(String(file?.url))).text()).toBe('sketch');
});

// Anna is both the maker of the form and the subscriber, which is the case where an update could
// be mistaken for her own action and be left out.
test('members who asked to hear of new cards also hear of those from a form, whoever has made the form', async () => {
  const config = { notificationInterval: 'immediate', updateTypeConfig: { card_created: {} } };
  await anna.post('/me/boards/activity/subscribe', { boardId: 'plan', config });
  await saveForm([]);
  await togglePublish(false);
  await submit({ title: 'Broken handle' });
  const { body } = await anna.request('GET', '/me/updates/user_updates');
  // An update's text comes in pieces, which are joined to compare the whole sentence. The form's
  // name appears unescaped here, since this is data and not HTML.
  const texts = body.data.map(({ text }: { text: { text: string }[] }) =>
    text.map((item) => item.text).join(''),
  );
  expect(texts).toEqual(['The form “Order <b>” created Broken handle']);
});

// Each row holds a description, the question to ask, the answers and the ID that the error must
// name. An empty object as the question means that the form asks just for the title. The program
// is recognized by its content type, and the oversized file exceeds the limit by a single byte.
test.each<[string, object, Parameters<typeof submit>[0], string]>([
  ['a missing title', {}, { title: ' ' }, 'title'],
  ['a missing required answer', question('q', 'note', { required: true }), {}, 'q'],
  [
    'files that are too large',
    question('q', 'files'),
    { q: [new File([new Uint8Array(MAX_FILES_SIZE + 1)], 'a')] },
    'q',
  ],
  [
    'a program',
    question('q', 'files'),
    { q: [new File([''], 'a.exe', { type: 'application/x-msdownload' })] },
    'q',
  ],
  ['an impossible date', question('q', 'dueDate'), { q: '2027-02-30' }, 'q'],
  ['a tag of another board', question('q', 'tags'), { q: ['other'] }, 'q'],
  [
    'a link that runs a script',
    question('q', 'customField', { customFieldId: 'LINK' }),
    { q: 'javascript:alert(1)' },
    'q',
  ],
  ['a text instead of a link', question('q', 'customField', { customFieldId: 'LINK' }), { q: 'none' }, 'q'],
  [
    'a phone number of another country without its code',
    question('q', 'customField', { customFieldId: 'PHONE' }),
    { q: '0301234567' },
    'q',
  ],
  [
    'a number of another unit',
    question('q', 'customField', { customFieldId: 'NUMBER', alias: 'Minutes each way' }),
    { q: '1 hr' },
    'q',
  ],
  ['a text as a number', question('q', 'customField', { customFieldId: 'NUMBER' }), { q: 'ten' }, 'q'],
])('%s is refused with an error for its question', async (_, asked, answers, wrong) => {
  await anna.push({ tag: [{ id: 'red', boardId: 'plan', name: 'red', position: '1' }] });
  // The type doubles as the field's ID, so a row can pick a field by writing its type as
  // customFieldId.
  for (const type of ['LINK', 'PHONE', 'NUMBER'])
    await anna.post('/me/custom_fields/save', { id: type, boardId: 'plan', name: type, type });
  await saveForm('id' in asked ? [asked] : []);
  await togglePublish(false);
  // A row's answers come last, so the first row can replace the valid title with a blank one.
  const response = await submit({ title: 'Bowl', ...answers });
  expect(response.status).toBe(400);
  // Comparing the whole list of keys also proves that no other question is blamed.
  expect(Object.keys(response.body.errors)).toEqual([wrong]);
  expect(anna.all('card')).toEqual([]);
});

// The separators are weighed together with the language. "1250,00" is 1250 even for an American,
// as two digits follow the comma, while "2.400" is 2400 for a German. In the last row, the typed €
// wins over the USD that the unit field sends.
test.each([
  ['en-US,en;q=0.5', '1250,00', 1250, 'USD'],
  ['en-US,en;q=0.5', '1.250,50', 1250.5, 'USD'],
  ['de-DE,de;q=0.9,en;q=0.8', '2.400', 2400, 'USD'],
  ['*', '$2,400', 2400, 'USD'],
  ['de-DE,de;q=0.9,en;q=0.8', '2.400 €', 2400, 'EUR'],
])('a visitor with the language %s can write an amount as %s', async (language, q, amount, currency) => {
  await anna.post('/me/custom_fields/save', { id: 'cost', boardId: 'plan', name: 'Cost', type: 'CURRENCY' });
  await saveForm([question('q', 'customField', { customFieldId: 'cost' })]);
  await togglePublish(false);
  // Number fields lose the commas before anything is sent.
  expect(await (await openPage()).text()).not.toContain('type="number"');
  expect((await submit({ title: 'Bowl', q, 'q.unit': 'USD' }, language)).status).toBe(200);
  expect(anna.all('customFieldValue')).toMatchObject([{ value: { currency, amount } }]);
});

// The label asks for minutes. "1 hr" is refused for the same label in the table above, but a word
// after the number is no error in itself: "4 people" still counts as 4.
test.each([
  ['25 min', 25],
  ['4 people', 4],
])('for a number of minutes, "%s" is %i', async (q, number) => {
  await anna.post('/me/custom_fields/save', { id: 'way', boardId: 'plan', name: 'Way', type: 'NUMBER' });
  await saveForm([question('q', 'customField', { customFieldId: 'way', alias: 'Minutes each way' })]);
  await togglePublish(false);
  expect((await submit({ title: 'Bowl', q })).status).toBe(200);
  expect(anna.all('customFieldValue')).toMatchObject([{ value: { number } }]);
});

// A number without a country code gets the one that fits the visitor's language, and the leading 0
// is dropped: "030 901820" becomes +4930901820 for "de". A number that starts with 00 names its
// country itself, so the language has no say.
test.each([
  ['en-US,en;q=0.5', '(512) 555-0151', '+15125550151'],
  ['de', '030 901820', '+4930901820'],
  ['en-US', '0049 30 901820', '+4930901820'],
])('a visitor with the language %s can write a phone number as %s', async (language, q, phone) => {
  await anna.post('/me/custom_fields/save', { id: 'phone', boardId: 'plan', name: 'Phone', type: 'PHONE' });
  await saveForm([question('q', 'customField', { customFieldId: 'phone' })]);
  await togglePublish(false);
  expect((await submit({ title: 'Bowl', q }, language)).status).toBe(200);
  expect(anna.all('customFieldValue')).toMatchObject([{ value: { phone } }]);
});

test('an amount starts with the currency of the other amounts in its field', async () => {
  await anna.post('/me/custom_fields/save', { id: 'cost', boardId: 'plan', name: 'Cost', type: 'CURRENCY' });
  await saveForm([question('q', 'customField', { customFieldId: 'cost' })]);
  await togglePublish(false);
  // Loads the page anew each time and takes the three letters after the first selected option.
  const getSelected = async () => /<option selected>(...)/.exec(await (await openPage()).text())?.[1];
  expect(await getSelected()).toBe('USD');
  // A single stored amount is enough to change the default, since it is then the most frequent
  // currency of the field.
  await submit({ title: 'Bowl', q: '20', 'q.unit': 'EUR' });
  expect(await getSelected()).toBe('EUR');
});

test('0 % answers only a required question', async () => {
  for (const id of ['needed', 'optional'])
    await anna.post('/me/custom_fields/save', { id, boardId: 'plan', name: id, type: 'PROGRESS' });
  await saveForm([
    question('q1', 'customField', { customFieldId: 'needed', required: true }),
    question('q2', 'customField', { customFieldId: 'optional' }),
  ]);
  await togglePublish(false);
  expect((await submit({ title: 'Bowl', q1: '0', q2: '0' })).status).toBe(200);
  // Both questions were answered with 0, but the list must have exactly one entry. For the
  // optional question, 0 counts as no answer.
  expect(anna.all('customFieldValue')).toMatchObject([{ customFieldId: 'needed', value: { progress: 0 } }]);
});

test('a start date after the due date is refused', async () => {
  await saveForm([question('start', 'startDate'), question('due', 'dueDate')]);
  await togglePublish(false);
  const response = await submit({ title: 'Bowl', start: '2027-03-02', due: '2027-03-01' });
  // The error belongs to the start date and mentions the other question by its label, which is
  // "due" here.
  expect(response.body.errors).toEqual({ start: expect.stringContaining('due') });
});

test('a card of a visitor who enters only a start date is due on that day, so that every view shows it', async () => {
  await saveForm([question('start', 'startDate'), question('due', 'dueDate')]);
  await togglePublish(false);
  await submit({ title: 'Bowl', start: '2027-03-02' });
  // The form asks for both dates, but the visitor left the due date empty, so it is filled with
  // the start date.
  expect(anna.all('card')).toMatchObject([{ startDate: '2027-03-02', dueDate: '2027-03-02' }]);
});

test('saving or publishing a deleted form is refused and does not bring it back', async () => {
  const form = await saveForm([]);
  await anna.post('/me/boards/forms/delete', { formId: 'form' });
  // Deleting twice must be harmless: the checks below still find the form deleted.
  await anna.post('/me/boards/forms/delete', { formId: 'form' });
  const toggle = { formId: 'form', isActive: false };
  // Sends back the copy from before the deletion, as a device that hasn't heard of it would do.
  // These calls use `request` because they need the status of a refused request.
  expect(await anna.request('POST', '/me/boards/forms/save', form)).toMatchObject({ status: 410 });
  expect(await anna.request('POST', '/me/boards/forms/toggle_publish', toggle)).toMatchObject({
    status: 410,
  });
  expect((await anna.request('GET', '/me/boards/forms?boardId=plan')).body).toEqual([]);
});

test('a deleted form can be saved again as a new one', async () => {
  const form = await saveForm([]);
  await anna.post('/me/boards/forms/delete', { formId: 'form' });
  // The deletion sticks to the old ID, so the same content is accepted under a new one.
  await anna.post('/me/boards/forms/save', { ...form, id: 'copy' });
  expect((await anna.request('GET', '/me/boards/forms?boardId=plan')).body).toMatchObject([{ id: 'copy' }]);
});
