/*
 * Lists the examples from which a draft can be started. Each gives only types, and
 * createPresetDraft turns them into a trigger and actions, with null where a choice is left.
 */
import type { MessageId } from '../../../i18n/MessageId';
import type { AutomationActionType, AutomationTriggerType } from './BoardAutomation';

/** An example whose sections, tags and members are still to be chosen. */
export interface AutomationPreset {
  readonly text: MessageId;
  /**
   * Only card_created is filled in at once, because the other triggers need a reference.
   */
  readonly triggerType: AutomationTriggerType;
  /**
   * The order fixes the index of each action in the draft.
   */
  readonly actionTypes: readonly AutomationActionType[];
}

export const AUTOMATION_PRESETS: readonly AutomationPreset[] = [
  { text: '_.boardAutomations.examples.1', triggerType: 'card_tag_added', actionTypes: ['move_section'] },
  { text: '_.boardAutomations.examples.2', triggerType: 'card_owner_added', actionTypes: ['move_section'] },
  {
    text: '_.boardAutomations.examples.3',
    triggerType: 'card_moved_sections',
    actionTypes: ['remove_due_date', 'remove_all_tags'],
  },
  {
    text: '_.boardAutomations.examples.4',
    triggerType: 'card_moved_sections',
    actionTypes: ['remove_owners'],
  },
  { text: '_.boardAutomations.examples.5', triggerType: 'card_created', actionTypes: ['add_tags'] },
];
