/*
 * Plays out edits that overlap: Anna's side holds a copy taken before Bob posts a newer version
 * straight to the service, and then saves from that outdated copy. Each test depends on that
 * order, since a copy taken after Bob's post would leave nothing to merge. A component without
 * output hands the data hooks to the tests, while the template test works through its modal.
 * Merged values are read back from the service or from Anna's records after a pull, so a merge
 * that existed only on the page would not pass.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { createDraft } from '../../src/pages/data/automations/automationDraft';
import type { BoardAutomation } from '../../src/pages/data/automations/BoardAutomation';
import { useSyncUpdateAutomation } from '../../src/pages/data/automations/useSyncUpdateAutomation';
import { useSyncUpdateBoardCustomPermissions } from '../../src/pages/data/boards/useSyncUpdateBoardCustomPermissions';
import { useSyncCustomFields } from '../../src/pages/data/customFields/useSyncCustomFields';
import type { BoardForm, BoardFormField } from '../../src/pages/data/forms/BoardForm';
import { createBoardForm } from '../../src/pages/data/forms/boardFormChanges';
import { useBoardForms } from '../../src/pages/data/forms/useBoardForms';
import { EditConflictError } from '../../src/pages/data/updates/saveMerged';
import { CreateEditBoardTemplateModal } from '../../src/pages/widgets/boardTemplates/CreateEditBoardTemplateModal';
import { TeamScene } from './TeamScene';

/** Anna's page has loaded everything before Bob changes it. */
let scene: TeamScene;
/**
 * Assigned anew by each render of `Page`, so `page.forms` read after an `act` reflects the state
 * which that `act` has settled.
 */
let page: ReturnType<typeof usePage>;

function usePage() {
  return {
    ...useBoardForms('plan'),
    ...useSyncCustomFields(),
    updateAutomation: useSyncUpdateAutomation(),
    updatePermissions: useSyncUpdateBoardCustomPermissions(),
  };
}

/**
 * Hooks can only run inside a component, so this one passes their results out through the module
 * variable and renders nothing.
 */
function Page() {
  page = usePage();
  return null;
}

beforeEach(async () => {
  scene = await TeamScene.create();
  await scene.addToBoard(scene.bob, 'ADMIN');
  await scene.bob.pull();
});

const createQuestion = (id: string): BoardFormField => ({ id, field: 'note', alias: id, required: false });

/**
 * Replaces the whole layout instead of adding to it, so `withQuestions(form, 'colour')` also drops
 * any other question the form had. The form passed in stays unchanged, which matters when it also
 * serves as the base of a merge.
 */
function withQuestions(form: BoardForm, ...ids: string[]): BoardForm {
  return { ...form, config: { ...form.config, layout: ids.map(createQuestion) } };
}

const readForm = async (): Promise<BoardForm> =>
  (await scene.anna.request('GET', '/me/boards/forms?boardId=plan')).body[0];

test('a form keeps the questions that two members add at once, and asks about a name that both change', async () => {
  const form = createBoardForm({
    boardId: 'plan',
    targetSectionId: '',
    nameAlias: 'Title',
    createId: () => 'form',
  });
  const stored = await scene.bob.post('/me/boards/forms/save', { ...form, name: 'Order' });
  await scene.render(<Page />);
  await act(() => page.load());
  await scene.bob.post('/me/boards/forms/save', withQuestions(stored, 'size'));

  const edited = withQuestions(page.forms[0] ?? expect.unreachable(), 'colour');
  await act(async () => void (await page.save(edited)));
  // Neither side's layout held both questions. The own one comes first, then the one taken over
  // from the service.
  expect((await readForm()).config.layout.map(({ id }) => id)).toEqual(['colour', 'size']);

  // Bob starts from the form as it is stored now, so his rename is not itself outdated. He turns
  // 'Order' into 'Bowls' and Anna turns it into 'Cups', which leaves no value to prefer.
  await scene.bob.post('/me/boards/forms/save', { ...(await readForm()), name: 'Bowls' });
  const renamed = { ...(page.forms[0] ?? expect.unreachable()), name: 'Cups' };
  // Turning the rejection into a value lets the test look at `conflicts` and reuse `merged`. A
  // save that succeeded would be caught by the next line, as its result is not an
  // `EditConflictError`.
  const conflict = await act(() => page.save(renamed).catch((error) => error));
  expect(conflict).toBeInstanceOf(EditConflictError);
  expect([...conflict.conflicts]).toEqual([['name', 'Bowls']]);
  expect((await readForm()).name).toBe('Bowls');
  // The user has now seen the other name.
  await act(async () => void (await page.save(conflict.merged)));
  expect((await readForm()).name).toBe('Cups');

  // A draft that was kept over a restart is older than what the page has loaded since.
  const old = await readForm();
  await scene.bob.post('/me/boards/forms/save', { ...old, name: 'Plates' });
  await act(() => page.load());
  // The second argument is the version that the draft began from. Compared with it, the draft
  // changes only the layout, from 'colour' and 'size' to 'colour', so Bob's 'Plates' survives and
  // 'size' is really removed. Compared with the page's newer copy instead, the draft's 'Cups'
  // would look like a rename.
  await act(async () => void (await page.save(withQuestions(old, 'colour'), old)));
  const merged = await readForm();
  expect([merged.name, merged.config.layout.map(({ id }) => id)]).toEqual(['Plates', ['colour']]);
});

test('an automation keeps the actions that two members add at once, and asks about a trigger that both change', async () => {
  const read = async (): Promise<BoardAutomation> =>
    (await scene.anna.request('GET', '/me/boards/automations?boardId=plan')).body[0];
  // Posts as Bob. The first call leaves out `revision` and creates the automation; the later ones
  // give the revision they build on.
  const save = (type: string, actions: object[], revision?: number) =>
    scene.bob.post('/me/boards/automations/save', {
      boardId: 'plan',
      automationId: 'a',
      trigger: { type, filterConfig: {} },
      actions,
      revision,
    });
  await save('card_created', [{ type: 'check' }]);
  const base = await read();
  await scene.render(<Page />);
  await save('card_created', [{ type: 'check' }, { type: 'add_due_date', dueInterval: 'next_day' }], 1);

  const draft = createDraft(base);
  const actions = [
    ...draft.actions,
    { type: 'add_owners', owners: [{ id: scene.anna.userId, fallback: '' }] },
  ];
  // `base` tells the merge which version the draft was made from. Without it, an action that Bob
  // had added could not be told apart from one that Anna had removed.
  const target = { boardId: 'plan', automationId: 'a', base };
  await page.updateAutomation({ ...target, draft: { ...draft, actions } as typeof draft });
  const merged = await read();
  expect(merged.handlerConfig.actions.map(({ type }) => type)).toEqual([
    'check',
    'add_owners',
    'add_due_date',
  ]);

  await save('card_checked', [{ type: 'remove_all_tags' }], merged.revision);
  const moved = {
    type: 'card_moved_sections',
    filterConfig: { sectionId: [{ id: 's', fallback: '' }] },
  } as const;
  // The base is now the merged version with 'card_created'. Bob's 'card_checked' and the draft's
  // 'card_moved_sections' both depart from it, so neither can be taken silently.
  const attempt = page.updateAutomation({ ...target, base: merged, draft: { ...draft, trigger: moved } });
  await expect(attempt).rejects.toThrow(EditConflictError);
  expect(await read()).toMatchObject({ type: 'card_checked' });
});

test('a custom field keeps the options that two members add at once, and the new name of one of them', async () => {
  const option = (id: string) => ({ id, name: id, color: '' });
  const save = (name: string, ...ids: string[]) => {
    const field = { id: 'fuel', boardId: 'plan', type: 'DROPDOWN', name, position: '8000' };
    return { ...field, properties: { dropdownOptions: ids.map(option) } };
  };
  await scene.bob.post('/me/custom_fields/save', save('Fuel', 'gas'));
  await scene.render(<Page />);
  await scene.bob.post('/me/custom_fields/save', save('Energy', 'gas', 'wood'));

  // These values still say 'Fuel' and lack 'wood', just as a form opened before Bob's second post
  // would.
  const values = save('Fuel', 'gas', 'oil') as Parameters<typeof page.createUpdateCustomField>[0];
  await act(async () => void (await page.createUpdateCustomField(values)));
  await scene.anna.pull();
  // Anna's name equals the one before Bob's change, so it does not count as an edit and 'Energy'
  // stays. The options become 'gas' from both, 'oil' from Anna and 'wood' from Bob;
  // `toMatchObject` compares arrays in order and length.
  expect(scene.anna.get('customField', 'fuel')).toMatchObject(save('Energy', 'gas', 'oil', 'wood'));
});

test('who replaces the colour that another member has given to an option learns which option it was', async () => {
  const save = (color: string) => ({
    ...{ id: 'fuel', boardId: 'plan', type: 'DROPDOWN', name: 'Fuel', position: '8000' },
    properties: { dropdownOptions: [{ id: 'gas', name: 'Natural gas', color }] },
  });
  await scene.bob.post('/me/custom_fields/save', save('#111111'));
  await scene.render(<Page />);
  // '#111111' is the common start, '#222222' is Bob's and '#333333' Anna's. Unlike a clash over a
  // form's name, this one does not stop the save but leads to a notice afterwards.
  await scene.bob.post('/me/custom_fields/save', save('#222222'));
  const values = save('#333333') as Parameters<typeof page.createUpdateCustomField>[0];
  await act(async () => void (await page.createUpdateCustomField(values)));
  const notice = await screen.findByText(/You have replaced another member/);
  expect(notice.textContent).toMatch(/: Natural gas$/);
});

test('a second attempt after a lost response keeps what the first had merged', async () => {
  /** Lets the refusal of the outdated version through and drops the response to the merged one. */
  const loseMergedSave = async (path: string) => {
    // The faults are used up in the order in which they are set. A delay of zero spends the first
    // one on the request that is refused anyway, so the drop hits the second.
    await scene.fail({ path, delayMs: 0 });
    await scene.fail({ path, drop: true });
  };
  const form = createBoardForm({
    boardId: 'plan',
    targetSectionId: '',
    nameAlias: 'Title',
    createId: () => 'form',
  });
  const stored = await scene.bob.post('/me/boards/forms/save', { ...form, name: 'Order' });
  const option = (id: string) => ({ id, name: id, color: '' });
  const withOptions = (...ids: string[]) => ({
    ...{ id: 'fuel', boardId: 'plan', type: 'DROPDOWN', name: 'Fuel', position: '8000' },
    properties: { dropdownOptions: ids.map(option) },
  });
  await scene.bob.post('/me/custom_fields/save', withOptions('gas'));
  await scene.render(<Page />);
  await act(() => page.load());
  await scene.bob.post('/me/boards/forms/save', withQuestions(stored, 'size'));
  await scene.bob.post('/me/custom_fields/save', withOptions('gas', 'wood'));

  await loseMergedSave('/me/boards/forms/save');
  const edited = withQuestions(page.forms[0] ?? expect.unreachable(), 'colour');
  await expect(act(() => page.save(edited))).rejects.toThrow();
  // `edited` still lacks 'size', which the first attempt has already stored. Were that stored
  // result taken as the new base, the second save would read as a removal of Bob's question.
  await act(async () => void (await page.save(edited)));
  expect((await readForm()).config.layout.map(({ id }) => id)).toEqual(['colour', 'size']);

  await loseMergedSave('/me/custom_fields/save');
  const values = withOptions('gas', 'oil') as Parameters<typeof page.createUpdateCustomField>[0];
  await expect(act(() => page.createUpdateCustomField(values))).rejects.toThrow();
  await act(async () => void (await page.createUpdateCustomField(values)));
  await scene.anna.pull();
  expect(scene.anna.get('customField', 'fuel')).toMatchObject(withOptions('gas', 'oil', 'wood'));
});

test('a custom field that another member has deleted is not saved again', async () => {
  const field = { id: 'fuel', boardId: 'plan', type: 'TEXT', name: 'Fuel', position: '8000' };
  await scene.bob.post('/me/custom_fields/save', field);
  await scene.render(<Page />);
  await scene.bob.post('/me/custom_fields/delete', { id: 'fuel' });
  const values = { ...field, name: 'Energy' } as Parameters<typeof page.createUpdateCustomField>[0];
  // The service answers 410, the status for something that is gone, instead of creating the field
  // anew under its old ID.
  await expect(act(() => page.createUpdateCustomField(values))).rejects.toMatchObject({ status: 410 });
});

test('a template keeps the description that another member has changed, asks about a name that both change, and says that it is deleted', async () => {
  const readTemplate = async () => {
    const { body } = await scene.anna.request('GET', '/me/boards/templates?spaceId=team');
    const { id: templateId, revision, workspaceTemplateType, localizedData } = body.templates[0];
    const { title: name, desc } = localizedData.en;
    return { templateId, revision, name, desc, templateType: workspaceTemplateType };
  };
  const template = { name: 'Bowls', desc: 'Glaze', templateType: 'workflow_only' };
  await scene.anna.post('/me/boards/templates/create', { boardId: 'plan', ...template });
  // The initial values keep the revision from before Bob's update, which makes the modal's first
  // save outdated.
  const { templateId, ...initialValues } = await readTemplate();
  await scene.bob.post('/me/boards/templates/update', {
    ...(await readTemplate()),
    name: 'Cups',
    desc: 'Fire twice',
  });

  const ignore = () => {};
  const onAfterSave = vi.fn();
  const onGone = vi.fn();
  await scene.render(
    <CreateEditBoardTemplateModal
      isVisible
      mode="edit"
      {...{ templateId, initialValues, onAfterSave }}
      onDismiss={ignore}
      onAfterDelete={ignore}
      onGone={onGone}
    />,
  );
  // The name also has the spinner's text until that has faded out.
  const save = () => fireEvent.click(screen.getByRole('button', { name: /Save/ }));
  fireEvent.change(screen.getByDisplayValue('Bowls'), { target: { value: 'Plates' } });
  save();
  await expect.poll(async () => (await screen.findByRole('alert')).textContent).toContain('“Cups”');
  expect(await readTemplate()).toMatchObject({ name: 'Cups' });
  // Having shown 'Cups', the modal takes a second click as consent to replace it. The description
  // was never edited here, so Bob's 'Fire twice' is kept over the initial 'Glaze'.
  save();
  await waitFor(() => expect(onAfterSave).toHaveBeenCalledOnce());
  expect(await readTemplate()).toMatchObject({ name: 'Plates', desc: 'Fire twice' });

  await scene.bob.post('/me/boards/templates/delete', { templateId });
  save();
  await screen.findByText('This template has been deleted.');
  // The save callback still has only its call from before, so saving the deleted template is not
  // reported as a success.
  expect([onAfterSave.mock.calls.length, onGone.mock.calls.length]).toEqual([1, 1]);
});

test('two admins can change different permissions at once', async () => {
  await scene.render(<Page />);
  const customPermissions = { archive_card: { MEMBER: false } };
  await scene.bob.post('/me/boards/custom_permissions', { boardId: 'plan', customPermissions });
  // Anna passes just the permission she changes. Were it stored as the full set, Bob's
  // 'archive_card' would be lost.
  await act(() => page.updatePermissions({ id: 'plan' }, { delete_card: { MEMBER: false } }));
  await scene.anna.pull();
  expect(scene.anna.get('board', 'plan')?.customPermissions).toEqual({
    ...customPermissions,
    delete_card: { MEMBER: false },
  });
});
