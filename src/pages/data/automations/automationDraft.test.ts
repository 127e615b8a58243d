/*
 * Checks the draft functions of the automation editor: which actions a trigger rules out, when a
 * draft can be saved, and what a preset fills in by itself. The drafts are built by chaining the
 * same pure functions that the editor's state goes through, starting from EMPTY_DRAFT or a preset.
 */
import { expect, test } from 'vitest';
import {
  type AutomationDraft,
  canSaveDraft,
  changeAction,
  changeTrigger,
  createPresetDraft,
  EMPTY_DRAFT,
  getFreeOptions,
} from './automationDraft';
import { AUTOMATION_PRESETS } from './automationPresets';
import type { BoardAutomationAction } from './BoardAutomation';

const done = { id: 'done', fallback: 'Done' };
const ada = { id: 'ada', fallback: 'Ada' };
const CREATED = { type: 'card_created', filterConfig: {} } as const;
const ASSIGNED = { type: 'card_owner_added', filterConfig: { owner: [ada] } } as const;
const MOVED = { type: 'card_moved_sections', filterConfig: { sectionId: [done] } } as const;

/**
 * Holds one action for each of the eight kinds in AutomationActionOptions, so that together they
 * use up every option. A new kind needs an entry here.
 */
const ALL_ACTIONS: readonly BoardAutomationAction[] = [
  { type: 'move_section', sectionId: done },
  { type: 'add_owners', owners: [ada] },
  { type: 'remove_all_owners' },
  { type: 'add_tags', tags: [done] },
  { type: 'remove_tags', tags: [done] },
  { type: 'add_due_date', dueInterval: 'next_day' },
  { type: 'remove_due_date' },
  { type: 'check' },
];

test.each([
  [CREATED, ['remove_all_owners', 'remove_tags', 'remove_due_date']],
  [ASSIGNED, ['add_owners']],
  [MOVED, ['move_section']],
  [{ type: 'card_checked', filterConfig: {} }, ['check']],
  [null, []],
] as const)('the trigger %j excludes %j', (trigger, excluded) => {
  // The null at the end shows that an action not chosen yet survives a change of trigger.
  const draft = changeTrigger({ ...EMPTY_DRAFT, actions: [...ALL_ACTIONS, null] }, trigger);
  const remaining = ALL_ACTIONS.filter(({ type }) => !(excluded as readonly string[]).includes(type));
  expect(draft.actions).toEqual([...remaining, null]);
  // Each kind is now either excluded by the trigger or used by a remaining action, so none is
  // free.
  expect(Object.values(getFreeOptions(draft))).not.toContain(true);
});

test('an automation can be saved once it has a trigger and an action', () => {
  const withTrigger = changeTrigger(EMPTY_DRAFT, MOVED);
  expect(canSaveDraft(withTrigger)).toBe(false);
  // The list is still empty here, so index 0 relies on changeAction adding the first entry.
  const withAction = changeAction(withTrigger, 0, { type: 'check' });
  expect(canSaveDraft(withAction)).toBe(true);
  expect(canSaveDraft(changeTrigger(withAction, null))).toBe(false);
  expect(canSaveDraft(changeAction(withAction, 0, null))).toBe(false);
});

test('the examples leave only the sections, tags and members open', () => {
  const countOpenChoices = ({ trigger, actions }: AutomationDraft) =>
    [trigger, ...actions].filter((choice) => choice === null).length;
  // Each number counts the open trigger and the open actions. The third example has an open
  // trigger but two fixed removals, which makes 1. The last has a fixed trigger and open tags,
  // also 1.
  expect(AUTOMATION_PRESETS.map((preset) => countOpenChoices(createPresetDraft(preset)))).toEqual([
    2, 2, 1, 2, 1,
  ]);

  // With an example, every one of its actions is needed.
  const [first] = AUTOMATION_PRESETS.map(createPresetDraft);
  const draft = changeTrigger(first ?? expect.unreachable(), MOVED);
  expect(canSaveDraft(draft)).toBe(false);
  expect(canSaveDraft(changeAction(draft, 0, { type: 'move_section', sectionId: done }))).toBe(true);
});
