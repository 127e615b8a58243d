/*
 * Shows one automation as a row of the list, with a button that opens it and another that deletes
 * it. The two buttons are siblings, so a click on the second doesn't also open the automation. The
 * small line names the member who last changed it, or reports errors if the automation is broken.
 * The row only tracks whether a deletion is running, and the parent carries it out.
 */
import { Trash2 } from 'lucide-react';
import { useState } from 'react';
import { FormattedMessage } from '../../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../../i18n/useI18n';
import type { Member } from '../../../../../model/records/Member';
import type { BoardAutomation } from '../../../../data/automations/BoardAutomation';
import { BareButton } from '../../../../kit/buttons/BareButton';
import { IconButton } from '../../../../kit/buttons/IconButton';
import { LoadingSpinnerIcon } from '../../../../kit/placeholders/LoadingSpinnerIcon';
import { TooltipSmallInfo } from '../../../../kit/tooltips/TooltipSmallInfo';
import { classNames } from '../../../../kit/utils/classNames';
import { AutomationText } from '../texts/AutomationText';
import './AutomationItem.css';

interface AutomationItemProps {
  boardId: string;
  automation: BoardAutomation;
  /** Who last changed the automation, if they are still on the board. */
  member: Member<unknown> | undefined;
  canManageAutomations: boolean;
  onClick: () => void;
  /** Rejects if the automation couldn't be deleted. */
  onDeleteClick: () => Promise<void>;
}

export function AutomationItem({
  boardId,
  automation,
  member,
  canManageAutomations,
  onClick,
  onDeleteClick,
}: AutomationItemProps) {
  const { formatMessage } = useI18n();
  const [isDeleting, setIsDeleting] = useState(false);
  const { isBroken } = automation;
  // Success doesn't reset the flag. The row stays disabled until the parent removes it, so a
  // second click can't delete the automation again.
  const remove = () => {
    setIsDeleting(true);
    // A failure makes the row usable again for another attempt. Without the catch, the rejection
    // would go unhandled.
    onDeleteClick().catch(() => setIsDeleting(false));
  };
  // An empty name falls back to the email address, which ?? wouldn't do. The bdi element isolates
  // the text direction, so a right-to-left name doesn't reorder the sentence around it.
  const user = member ? (
    <bdi data-private="lipsum">{member.name || member.email}</bdi>
  ) : (
    formatMessage('_.text.unkown')
  );
  return (
    <article
      className={classNames('AutomationItem u-row', isBroken && 'AutomationItem--isBroken')}
      aria-busy={isDeleting || undefined}
    >
      <BareButton className="AutomationItem__open" disabled={isDeleting} onClick={onClick}>
        <AutomationText boardId={boardId} automation={automation} />
        <small>
          {isBroken ? (
            <FormattedMessage id="_.boardAutomations.has-errors" />
          ) : (
            <FormattedMessage id="_.boardAutomations.lastUpdatedBy" values={{ user }} />
          )}
        </small>
      </BareButton>
      {canManageAutomations && (
        <TooltipSmallInfo text={formatMessage('_.buttons.delete')}>
          <IconButton
            className="AutomationItem__delete u-row-tool"
            aria-label={formatMessage('_.buttons.delete')}
            disabled={isDeleting}
            onClick={remove}
          >
            {isDeleting ? <LoadingSpinnerIcon /> : <Trash2 aria-hidden />}
          </IconButton>
        </TooltipSmallInfo>
      )}
    </article>
  );
}
