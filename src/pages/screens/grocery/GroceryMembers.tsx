/*
 * Shows who shares a grocery list and opens the member manager in a popover below the toolbar
 * button. The first opening makes useLazyModule ask for the manager's code, and the popover is
 * rendered once that module is there. Two flags are kept apart: one for the popover, one for a
 * modal that the manager opens from within it.
 */
import { useAtomValue } from 'jotai';
import { UserRoundPlus } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { GroceryBoardRecord } from '../../../model/records/GroceryBoardRecord';
import { groceryBoardMemberState } from '../../data/members/memberSelectors';
import { BareButton } from '../../kit/buttons/BareButton';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { TeamMemberAvatars } from '../../widgets/members/TeamMemberAvatars';
import { ToolbarPopover } from '../../widgets/toolbar/ToolbarPopover';

/**
 * Created once at module level, so all instances share the same module. The import is wrapped in a
 * function and doesn't run when this module is loaded.
 */
const managerModule = new LazyModule(() => import('./GroceryBoardTeamMemberManager'));

/** The members' avatars and the button that opens the member manager. */
export function GroceryMembers({ board }: { board: GroceryBoardRecord }) {
  const { formatMessage } = useI18n();
  // Avatars appear from two members on; a list with a single member shows just the button.
  const { sortedBoardMembers: members } = useAtomValue(groceryBoardMemberState.sorted(board.id));
  const [isManaging, setIsManaging] = useState(false);
  // Set by the manager through setModalOpen. While it is true, clicks outside the popover don't
  // close it, so the user can work in the modal without losing the manager beneath.
  const [isModalOpen, setIsModalOpen] = useState(false);
  // isManaging can be true while this is still empty. The button then already reports itself as
  // expanded, and the popover follows when the module arrives.
  const manager = useLazyModule(managerModule, isManaging);
  // The popover is positioned from this button.
  const button = useRef<HTMLButtonElement>(null);
  const label = formatMessage('_.sharing.addMembers');
  return (
    <>
      {members.length > 1 && <TeamMemberAvatars members={members} hoverDisabled={isManaging} />}
      <TooltipSmallInfo text={label} position="bottom" isActive={!isManaging}>
        <BareButton
          ref={button}
          className={`${getButtonLook('plain')} TasksToolBar__button`}
          aria-label={label}
          aria-expanded={isManaging}
          onClick={() => setIsManaging(!isManaging)}
        >
          <UserRoundPlus aria-hidden />
        </BareButton>
      </TooltipSmallInfo>
      {manager && (
        <ToolbarPopover
          from={button}
          label={formatMessage('_.sharing.members')}
          isVisible={isManaging}
          offset={12}
          ignoresOutsideClicks={isModalOpen}
          onClose={() => setIsManaging(false)}
        >
          <manager.GroceryBoardTeamMemberManager board={board} setModalOpen={setIsModalOpen} />
        </ToolbarPopover>
      )}
    </>
  );
}
