/*
 * Draws one action of an automation as a row whose slots open the menu of ActionItems. With an
 * action, ActionText decides where the slots sit in its sentence; with null, the row is a single
 * empty slot that carries the add-action text as its accessible name. The menu reports a new
 * action through onChange, and the row keeps no state of the choice itself.
 */
import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { useI18n } from '../../../../../i18n/useI18n';
import type {
  AutomationActionOptions,
  BoardAutomationAction,
} from '../../../../data/automations/BoardAutomation';
import { IconButton } from '../../../../kit/buttons/IconButton';
import { TooltipSmallInfo } from '../../../../kit/tooltips/TooltipSmallInfo';
import { ActionText } from '../texts/actionTexts';
import { ActionItems } from './ActionItems';
import { AutomationRow } from './AutomationRow';
import './AutomationAction.css';

interface AutomationActionProps {
  startWord?: ReactNode;
  boardId: string;
  action: BoardAutomationAction | null;
  /** The kinds of action that the menu offers. */
  options: AutomationActionOptions;
  onChange: (action: BoardAutomationAction | null) => void;
  /**
   * The delete button needs both this and an action, so an empty row never shows one.
   */
  onDelete?: (() => void) | undefined;
  /**
   * Applies to the slots only. A caller that wants no deletion leaves out onDelete.
   */
  disabled?: boolean | undefined;
}

/** One action of an automation, such as "then assign to Ada". */
export function AutomationAction({
  startWord,
  options,
  onDelete,
  disabled,
  ...choice
}: AutomationActionProps) {
  const { formatMessage } = useI18n();
  // `choice` is what remains of the props: boardId, action and onChange. A new prop that is not
  // taken out above also reaches ActionItems.
  const { boardId, action } = choice;
  return (
    <AutomationRow
      startWord={startWord}
      disabled={disabled}
      accessory={
        action &&
        onDelete && (
          <TooltipSmallInfo as="span" text={formatMessage('_.buttons.delete')}>
            <IconButton
              className="AutomationAction__delete u-row-tool"
              aria-label={formatMessage('_.buttons.delete')}
              onClick={onDelete}
            >
              <X className="u-small-icon" aria-hidden />
            </IconButton>
          </TooltipSmallInfo>
        )
      }
      renderMenuItems={(closeMenu) => <ActionItems {...choice} options={options} closeMenu={closeMenu} />}
    >
      {(renderSlot) =>
        action ? (
          <ActionText boardId={boardId} action={action} renderSlot={renderSlot} />
        ) : (
          renderSlot(undefined, formatMessage('_.boardAutomations.add-action'))
        )
      }
    </AutomationRow>
  );
}
