import { UnreachableCaseError } from '../../../model/errors/UnreachableCaseError';

/** A reference to a section, a tag or a member. `fallback` is the name to show if it no longer exists. */
export interface AutomationEntityRef {
  readonly id: string;
  readonly fallback: string;
}

type References = readonly AutomationEntityRef[];

/** The event that runs an automation. A list always contains at least one reference. */
export type BoardAutomationTrigger =
  | { readonly type: 'card_created' | 'card_checked'; readonly filterConfig: Readonly<Record<string, never>> }
  | { readonly type: 'card_moved_sections'; readonly filterConfig: { readonly sectionId: References } }
  | { readonly type: 'card_tag_added'; readonly filterConfig: { readonly tagId: References } }
  | { readonly type: 'card_owner_added'; readonly filterConfig: { readonly owner: References } };

export const AUTOMATION_DUE_INTERVALS = [
  'same_day',
  'next_day',
  'in_2_days',
  'following_week',
  'in_2_weeks',
  'following_month',
] as const;
export type AutomationDueInterval = (typeof AUTOMATION_DUE_INTERVALS)[number];

/** One change that an automation makes to the card. */
export type BoardAutomationAction =
  | { readonly type: 'move_section'; readonly sectionId: AutomationEntityRef }
  | { readonly type: 'add_owners' | 'remove_owners'; readonly owners: References }
  | { readonly type: 'add_tags' | 'remove_tags'; readonly tags: References }
  | { readonly type: 'add_due_date'; readonly dueInterval: AutomationDueInterval }
  | { readonly type: 'remove_all_owners' | 'remove_all_tags' | 'remove_due_date' | 'check' };

export type AutomationTriggerType = BoardAutomationTrigger['type'];
export type AutomationActionType = BoardAutomationAction['type'];

/** An automation as the service lists it. A newer service may send types that this version doesn't know. */
export type BoardAutomation = BoardAutomationTrigger & {
  readonly id: string;
  readonly creationDate: number;
  /** True if a section, tag or member that the automation refers to no longer exists. */
  readonly isBroken: boolean;
  /** The member who last changed the automation. */
  readonly publicUserId: string;
  /** Tells the service which version was edited. */
  readonly revision?: number | undefined;
  readonly handlerConfig: { readonly actions: readonly BoardAutomationAction[] };
};

/** Which kinds of action the editor may offer. An automation holds at most one action of each kind. */
export type AutomationActionOptions = Readonly<
  Record<
    | 'move'
    | 'addOwners'
    | 'removeOwners'
    | 'addTags'
    | 'removeTags'
    | 'addDueDate'
    | 'removeDueDate'
    | 'check',
    boolean
  >
>;

export function toActionOption({ type }: Pick<BoardAutomationAction, 'type'>): keyof AutomationActionOptions {
  switch (type) {
    case 'move_section':
      return 'move';
    case 'add_owners':
      return 'addOwners';
    case 'remove_owners':
    case 'remove_all_owners':
      return 'removeOwners';
    case 'add_tags':
      return 'addTags';
    case 'remove_tags':
    case 'remove_all_tags':
      return 'removeTags';
    case 'add_due_date':
      return 'addDueDate';
    case 'remove_due_date':
      return 'removeDueDate';
    case 'check':
      return 'check';
    default:
      throw new UnreachableCaseError(type);
  }
}

/** Leaves out the actions that would repeat the trigger, or undo what a new card can't have yet. */
export function optionsFromTrigger(
  trigger: Pick<BoardAutomationTrigger, 'type'> | null,
): AutomationActionOptions {
  const type = trigger?.type;
  const isNotNew = type !== 'card_created';
  return {
    move: type !== 'card_moved_sections',
    addOwners: type !== 'card_owner_added',
    removeOwners: isNotNew,
    addTags: type !== 'card_tag_added',
    removeTags: isNotNew,
    addDueDate: true,
    removeDueDate: isNotNew,
    check: type !== 'card_checked',
  };
}
