/*
 * Writes out an automation as text that cannot be edited, in the form that useIsPromptForm
 * selects. The sentence form joins the actions into one list and lets the message of the trigger
 * place it. The prompt form sets the condition and each action apart under two titles.
 */
import { ZapOff } from 'lucide-react';
import { FormattedList } from '../../../../../i18n/FormattedList';
import { FormattedMessage } from '../../../../../i18n/FormattedMessage';
import type { BoardAutomation } from '../../../../data/automations/BoardAutomation';
import { ActionText } from './actionTexts';
import { getTriggerText, TriggerText } from './triggerTexts';
import { useIsPromptForm } from './useIsPromptForm';
import './AutomationText.css';

interface AutomationTextProps {
  boardId: string;
  automation: BoardAutomation;
}

/** What an automation does, as one sentence, or as one line for each part in the prompt form. */
export function AutomationText({ boardId, automation }: AutomationTextProps) {
  const mark = automation.isBroken && <ZapOff className="AutomationText__brokenIcon" aria-hidden />;
  // The type is the key, so an automation should hold no two actions of the same type. The prompt
  // form reads this key back for its own wrappers.
  const actions = automation.handlerConfig.actions.map((action) => (
    <ActionText key={action.type} boardId={boardId} action={action} />
  ));
  if (!useIsPromptForm()) {
    return (
      <span className="AutomationText">
        <TriggerText
          boardId={boardId}
          trigger={automation}
          actions={<FormattedList value={actions} type="unit" style="long" />}
          mark={mark}
        />
      </span>
    );
  }
  // The mark of a broken automation follows the condition here too, as it does in TriggerText.
  return (
    <span className="AutomationText AutomationText--isPrompt">
      <FormattedMessage id="_.boardAutomations.prompt.trigger.title" />
      <b>
        {getTriggerText(boardId, automation)}
        {mark}
      </b>
      <FormattedMessage id="_.boardAutomations.prompt.actions.title" />
      {actions.map((action) => (
        <b key={action.key}>{action}</b>
      ))}
    </span>
  );
}
