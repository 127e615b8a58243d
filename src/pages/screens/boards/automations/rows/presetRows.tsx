/*
 * Draws the rows of an example, in which the types of the trigger and the actions are fixed and
 * the user fills in only the open part. Both components branch on the given type: types with
 * something to choose get a slot that opens a picker, and the others get a plain sentence. An
 * unknown type falls back to the full editor row. While the value is still null, the type alone
 * decides the sentence.
 */
import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../../../i18n/FormattedMessage';
import {
  type AutomationActionType,
  type AutomationTriggerType,
  type BoardAutomationAction,
  type BoardAutomationTrigger,
  optionsFromTrigger,
} from '../../../../data/automations/BoardAutomation';
import {
  ACTION_TEXTS,
  ANY_REFERENCE_TEXTS,
  getActionReferences,
  getAutomationDueDate,
} from '../texts/actionTexts';
import { ReferenceList } from '../texts/ReferenceList';
import {
  createListTrigger,
  getTriggerReferences,
  LIST_TRIGGERS,
  type ListTriggerType,
  PLAIN_TRIGGERS,
  TriggerSentence,
} from '../texts/triggerTexts';
import { ActionPicker, DueIntervalPicker } from './ActionItems';
import { AutomationAction } from './AutomationAction';
import { AutomationRow } from './AutomationRow';
import { AutomationTrigger } from './AutomationTrigger';
import { createToggleList } from './createToggleList';
import { EntityPicker } from './EntityPicker';

interface PresetTriggerProps {
  boardId: string;
  triggerType: AutomationTriggerType;
  /**
   * Null until something is chosen. Otherwise its type should match triggerType, because its
   * references are looked up under the kind of triggerType.
   */
  trigger: BoardAutomationTrigger | null;
  onChange: (trigger: BoardAutomationTrigger | null) => void;
}

/** The trigger of an example. The user only chooses its sections, tags or members. */
export function PresetTrigger({ triggerType, ...choice }: PresetTriggerProps) {
  const { boardId, trigger, onChange } = choice;
  // With nothing to choose, renderEmphasis returns the words unwrapped and the row has no slot.
  // Nothing can then open the menu, so its items are null.
  if (triggerType in PLAIN_TRIGGERS) {
    return (
      <AutomationRow renderMenuItems={() => null}>
        {() => <TriggerSentence type={triggerType} form="editor" renderEmphasis={(text) => text} />}
      </AutomationRow>
    );
  }
  if (!(triggerType in LIST_TRIGGERS)) return <AutomationTrigger {...choice} />;
  const type = triggerType as ListTriggerType;
  const { kind } = LIST_TRIGGERS[type];
  const references = getTriggerReferences(trigger) ?? [];
  // Unchecking the last reference sends null to onChange, because createListTrigger returns null
  // for an empty list. Once the caller stores that, the slot shows the text from
  // ANY_REFERENCE_TEXTS again.
  const list = createToggleList(references, (changed) => onChange(createListTrigger(type, changed)));
  // All names share one slot here, whereas AutomationTrigger gives each name its own.
  return (
    <AutomationRow renderMenuItems={() => <EntityPicker boardId={boardId} kind={kind} {...list} />}>
      {(renderSlot) => (
        <TriggerSentence
          type={type}
          form="editor"
          renderEmphasis={renderSlot}
          references={renderSlot(
            references.length > 0 ? (
              <ReferenceList boardId={boardId} kind={kind} references={references} type="disjunction" />
            ) : (
              <FormattedMessage id={ANY_REFERENCE_TEXTS[kind]} />
            ),
          )}
        />
      )}
    </AutomationRow>
  );
}

interface PresetActionProps {
  type: AutomationActionType;
  startWord: ReactNode;
  boardId: string;
  action: BoardAutomationAction | null;
  onChange: (action: BoardAutomationAction | null) => void;
}

/** An action of an example. The user only chooses its section, tags, members or due date. */
export function PresetAction({ type, startWord, ...choice }: PresetActionProps) {
  const { boardId, action } = choice;
  switch (type) {
    case 'move_section':
    case 'add_owners':
    case 'remove_owners':
    case 'add_tags':
    case 'remove_tags': {
      // Each of these five types has both an argument and a kind in ACTION_TEXTS, so neither needs
      // a check. For add_tags the argument is "tags", and the slot fills the placeholder of that
      // name.
      const { text, argument, kind } = ACTION_TEXTS[type];
      // Empty for a null action, in which case the slot shows the general text for the kind.
      const references = getActionReferences(action);
      return (
        <AutomationRow startWord={startWord} renderMenuItems={() => <ActionPicker type={type} {...choice} />}>
          {(renderSlot) => (
            <FormattedMessage
              id={text}
              values={{
                [argument]: renderSlot(
                  references.length > 0 ? (
                    <ReferenceList boardId={boardId} kind={kind} references={references} type="conjunction" />
                  ) : (
                    <FormattedMessage id={ANY_REFERENCE_TEXTS[kind]} />
                  ),
                ),
              }}
            />
          )}
        </AutomationRow>
      );
    }
    // The comparison of types below narrows the action so that its dueInterval can be read. A null
    // action gets the text for "this date" instead.
    case 'add_due_date':
      return (
        <AutomationRow startWord={startWord} renderMenuItems={() => <DueIntervalPicker {...choice} />}>
          {(renderSlot) => (
            <FormattedMessage
              id={ACTION_TEXTS[type].text}
              values={{
                date: renderSlot(
                  action?.type === type ? (
                    getAutomationDueDate(action.dueInterval)
                  ) : (
                    <FormattedMessage id="_.boardAutomations.texts.this-date" />
                  ),
                ),
              }}
            />
          )}
        </AutomationRow>
      );
    // These texts are complete without a choice, so the row has neither slots nor menu items.
    case 'remove_all_owners':
    case 'remove_all_tags':
    case 'remove_due_date':
    case 'check':
      return (
        <AutomationRow startWord={startWord} renderMenuItems={() => null}>
          {() => <FormattedMessage id={ACTION_TEXTS[type].text} />}
        </AutomationRow>
      );
    // Only a type outside the cases above gets here. The type itself is not passed on: the row
    // shows whatever `action` holds and offers the options for an automation without a trigger.
    default:
      return <AutomationAction startWord={startWord} options={optionsFromTrigger(null)} {...choice} />;
  }
}
