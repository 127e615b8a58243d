import { nonNullableGuard } from '../../../base/nonNullableGuard';
import type { AutomationPreset } from './automationPresets';
import {
  type AutomationActionOptions,
  type AutomationActionType,
  type BoardAutomation,
  type BoardAutomationAction,
  type BoardAutomationTrigger,
  optionsFromTrigger,
  toActionOption,
} from './BoardAutomation';

/** The automation in the editor. */
export interface AutomationDraft {
  readonly trigger: BoardAutomationTrigger | null;
  /** With a preset, one entry for each of its action types. Null is an action that isn't chosen yet. */
  readonly actions: readonly (BoardAutomationAction | null)[];
  readonly preset: AutomationPreset | null;
}

export const EMPTY_DRAFT: AutomationDraft = { trigger: null, actions: [], preset: null };

export function createDraft(automation: BoardAutomation | null): AutomationDraft {
  if (!automation) return EMPTY_DRAFT;
  const { type, filterConfig, handlerConfig } = automation;
  return {
    trigger: { type, filterConfig } as BoardAutomationTrigger,
    actions: handlerConfig.actions,
    preset: null,
  };
}

/** The parts of an automation that members edit, with an ID for each kind of action, so that they can be merged. */
export interface MergeableAutomation {
  readonly trigger: BoardAutomationTrigger | null;
  readonly actions: readonly (BoardAutomationAction & { readonly id: string })[];
  readonly revision: number | undefined;
}

export function toMergeable(draft: AutomationDraft, revision: number | undefined): MergeableAutomation {
  const actions = getActions(draft).map((action) => ({ ...action, id: toActionOption(action) }));
  return { trigger: draft.trigger, actions, revision };
}

export function fromMergeable({ trigger, actions }: MergeableAutomation): AutomationDraft {
  return { trigger, actions: actions.map(({ id, ...action }) => action), preset: null };
}

/** Fills in what the preset leaves no choice about. */
export function createPresetDraft(preset: AutomationPreset): AutomationDraft {
  const isCreation = preset.triggerType === 'card_created';
  return {
    trigger: isCreation ? { type: 'card_created', filterConfig: {} } : null,
    actions: preset.actionTypes.map(createFixedAction),
    preset,
  };
}

function createFixedAction(type: AutomationActionType): BoardAutomationAction | null {
  const isFixed = type === 'remove_due_date' || type === 'remove_all_owners' || type === 'remove_all_tags';
  return isFixed ? { type } : null;
}

/** Removes the actions that the new trigger excludes, unless a preset prescribes them. */
export function changeTrigger(
  draft: AutomationDraft,
  trigger: BoardAutomationTrigger | null,
): AutomationDraft {
  const options = optionsFromTrigger(trigger);
  const isAllowed = (action: BoardAutomationAction | null) => !action || options[toActionOption(action)];
  return { ...draft, trigger, actions: draft.preset ? draft.actions : draft.actions.filter(isAllowed) };
}

/** Also adds the first action to an empty list. */
export function changeAction(
  draft: AutomationDraft,
  index: number,
  action: BoardAutomationAction | null,
): AutomationDraft {
  const actions = draft.actions.length > 0 ? draft.actions : [null];
  return { ...draft, actions: actions.with(index, action) };
}

export function getActions({ actions }: AutomationDraft): BoardAutomationAction[] {
  return actions.filter(nonNullableGuard);
}

export function canSaveDraft(draft: AutomationDraft): boolean {
  const count = getActions(draft).length;
  return draft.trigger !== null && count > 0 && (!draft.preset || count === draft.actions.length);
}

/** Returns the kinds of action that the trigger allows and no action uses yet. */
export function getFreeOptions(draft: AutomationDraft): AutomationActionOptions {
  const used = getActions(draft).map((action) => [toActionOption(action), false]);
  return { ...optionsFromTrigger(draft.trigger), ...Object.fromEntries(used) };
}
