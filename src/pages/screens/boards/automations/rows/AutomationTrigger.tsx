/*
 * Offers two rows for editing the trigger of an automation, both with the menu of TriggerItems
 * behind their slots. AutomationTrigger sets the slots into a translated sentence, while
 * AutomationTriggerPrompt puts the whole condition into one slot between two headings. In both, a
 * null trigger gives an empty slot with an accessible name, and the menu hands the new trigger to
 * onChange.
 */
import { FormattedMessage } from '../../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../../i18n/useI18n';
import type { BoardAutomationTrigger } from '../../../../data/automations/BoardAutomation';
import { ReferenceList } from '../texts/ReferenceList';
import {
  getTriggerReferences,
  getTriggerText,
  LIST_TRIGGERS,
  type ListTriggerType,
  TriggerPlaceholder,
  TriggerSentence,
} from '../texts/triggerTexts';
import { AutomationRow } from './AutomationRow';
import { TriggerItems } from './TriggerItems';
import './AutomationTrigger.css';

interface AutomationTriggerProps {
  boardId: string;
  trigger: BoardAutomationTrigger | null;
  onChange: (trigger: BoardAutomationTrigger | null) => void;
  disabled?: boolean | undefined;
}

/** The first half of an automation's sentence, such as "When a task moves to Done". */
export function AutomationTrigger({ disabled, ...choice }: AutomationTriggerProps) {
  const { formatMessage } = useI18n();
  const { boardId, trigger } = choice;
  // Null for a missing trigger and for a plain or unknown type. The lookup in LIST_TRIGGERS below
  // runs only when this is not null, which is what makes its cast hold. A card_tag_added trigger
  // with two tags gives two slots, one around each name, and both open the same menu.
  const references = getTriggerReferences(trigger);
  return (
    <AutomationRow
      disabled={disabled}
      renderMenuItems={(closeMenu) => <TriggerItems {...choice} closeMenu={closeMenu} />}
    >
      {(renderSlot) =>
        trigger ? (
          <TriggerSentence
            type={trigger.type}
            form="editor"
            renderEmphasis={renderSlot}
            references={
              references && (
                <ReferenceList
                  boardId={boardId}
                  kind={LIST_TRIGGERS[trigger.type as ListTriggerType].kind}
                  references={references}
                  type="disjunction"
                  renderName={renderSlot}
                />
              )
            }
          />
        ) : (
          <TriggerPlaceholder slot={renderSlot(undefined, formatMessage('_.buttons.select'))} />
        )
      }
    </AutomationRow>
  );
}

/** The trigger in languages that have no sentence form: a title, and the condition as one slot. */
export function AutomationTriggerPrompt({ disabled, ...choice }: AutomationTriggerProps) {
  const { formatMessage } = useI18n();
  const { boardId, trigger } = choice;
  // Serves as the visible heading and, while there is no trigger, also as the accessible name of
  // the empty slot.
  const title = formatMessage('_.boardAutomations.prompt.trigger.title');
  return (
    <div className="AutomationTriggerPrompt">
      <h3>{title}</h3>
      <AutomationRow
        disabled={disabled}
        renderMenuItems={(closeMenu) => <TriggerItems {...choice} closeMenu={closeMenu} />}
      >
        {(renderSlot) =>
          trigger ? renderSlot(getTriggerText(boardId, trigger)) : renderSlot(undefined, title)
        }
      </AutomationRow>
      <h3>
        <FormattedMessage id="_.boardAutomations.prompt.actions.title" />
      </h3>
    </div>
  );
}
