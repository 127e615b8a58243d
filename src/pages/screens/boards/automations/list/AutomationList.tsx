/*
 * Lists the automations of a board, with a button to create another for users who may manage them.
 * It keeps no state: opening, creating and deleting go to the parent through callbacks. A deletion
 * comes back as an id in the set of deleted ids, which makes the row play its leaving animation
 * while the automation is still in the list.
 */
import { Plus } from 'lucide-react';
import { FormattedMessage } from '../../../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../../../model/records/BoardRecord';
import type { BoardAutomation } from '../../../../data/automations/BoardAutomation';
import { AnimatedInOut } from '../../../../kit/animation/AnimatedInOut';
import { CloseButton } from '../../../../kit/buttons/CloseButton';
import { CtaButton } from '../../../../kit/buttons/CtaButton';
import { useBackdropModalClose } from '../../../../kit/modals/BackdropModalContext';
import { classNames } from '../../../../kit/utils/classNames';
import { AutomationHeader } from '../AutomationHeader';
import { ShadowScrollView } from '../ShadowScrollView';
import { AutomationItem } from './AutomationItem';
import './AutomationList.css';

interface AutomationListProps {
  board: BoardRecord;
  /** Includes the deleted automations, which fade out. */
  automations: readonly BoardAutomation[];
  /**
   * Decides what is visible without shortening the list. With the automations a and b and a set
   * that holds a, both are passed on for rendering, but a is marked as not visible.
   */
  deletedIds: ReadonlySet<string>;
  canManageAutomations: boolean;
  onCreate: () => void;
  onSelect: (automation: BoardAutomation) => void;
  /** Rejects if the automation couldn't be deleted. */
  onDelete: (automationId: string) => Promise<void>;
}

export function AutomationList({
  board,
  automations,
  deletedIds,
  canManageAutomations,
  onCreate,
  onSelect,
  onDelete,
}: AutomationListProps) {
  // May be missing, and the header then has no close button.
  const close = useBackdropModalClose();
  // A leaving row is inert, so it can't be opened or deleted again during the animation. The
  // automation's id as the key keeps the animation with its row when the list changes. Someone who
  // is no longer among the board's members isn't found by the lookup, and the row gets undefined.
  return (
    <div className="AutomationList">
      <AutomationHeader board={board}>{close && <CloseButton onClick={close} />}</AutomationHeader>
      <ShadowScrollView>
        <ul>
          {automations.map((automation) => (
            <AnimatedInOut
              key={automation.id}
              isVisible={!deletedIds.has(automation.id)}
              render={({ props, isLeaving }) => (
                <li
                  {...props}
                  className={classNames(isLeaving && 'AutomationList__item--isLeaving')}
                  inert={isLeaving}
                >
                  <AutomationItem
                    boardId={board.id}
                    automation={automation}
                    member={board.members[automation.publicUserId]}
                    canManageAutomations={canManageAutomations}
                    onClick={() => onSelect(automation)}
                    onDeleteClick={() => onDelete(automation.id)}
                  />
                </li>
              )}
            />
          ))}
        </ul>
      </ShadowScrollView>
      {canManageAutomations && (
        <footer>
          <CtaButton onClick={onCreate}>
            <Plus className="u-small-icon" aria-hidden />
            <FormattedMessage id="_.boardAutomations.new-automation" />
          </CtaButton>
        </footer>
      )}
    </div>
  );
}
