import { UserRoundPlus } from 'lucide-react';
import { useContext, useEffect, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useAuthUserDetailsSelector } from '../../../auth/useAuthUserDetailsSelector';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { FILTER_UNASSIGNED_SEARCH_PARAM_NAME as UNASSIGNED } from '../../../data/filters/FilterState';
import { useBoardFilter } from '../../../data/filters/useBoardFilter';
import { useSyncBoardSortedMembers } from '../../../data/members/useSyncBoardSortedMembers';
import { BareButton } from '../../../kit/buttons/BareButton';
import { getButtonLook } from '../../../kit/buttons/buttonLook';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { useBoardRouter } from '../../../navigation/routes/useBoardRouter';
import { TeamMemberAvatars } from '../../../widgets/members/TeamMemberAvatars';
import { OnboardingTourContext } from '../../../widgets/onboardingTour/OnboardingTourContext';
import { TOUR_SELECTORS } from '../../../widgets/onboardingTour/TOUR_SELECTORS';
import { ToolbarPopover } from '../../../widgets/toolbar/ToolbarPopover';
import './ToolBarControlTeamMembers.css';

/** The gap below the avatars and the invite button, in pixels. */
const POPOVER_OFFSET = 12;

const managerModule = new LazyModule(() => import('./StoredBoardMemberManager'));

interface ToolBarControlTeamMembersProps {
  board: BoardRecord;
  maxMembers: number;
}

/** The members' avatars, which filter the cards by assignee, and the button that manages the members. */
export function ToolBarControlTeamMembers({ board, maxMembers }: ToolBarControlTeamMembersProps) {
  const { id: boardId } = board;
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const userId = useAuthUserDetailsSelector(['id'])?.id;
  const { sortedBoardMembers: members } = useSyncBoardSortedMembers(boardId);
  const { canAddMemberToBoard } = useTeamBoardPermissions(board);
  const { assigneesMap: assignees, toggleAssignee } = useBoardFilter(boardId);
  // The tour points at the invite button and keeps the panel open.
  const isTourOpen = useContext(OnboardingTourContext)?.isOpen ?? false;
  const hasOtherMembers = !isTourOpen && members.some(({ publicUserId }) => publicUserId !== userId);

  const { openPane, togglePane, closePane } = useBoardRouter();
  const isManaging = openPane === 'members';
  const manager = useLazyModule(managerModule, isManaging);
  const [isModalOpen, setIsModalOpen] = useState(false);
  const anchor = useRef<HTMLElement>(null);
  // A member who may not invite has no button, but can still be sent here by a link.
  const hasButton = canAddMemberToBoard || !hasOtherMembers;
  const setAnchor = (element: HTMLElement | null) => {
    if (element) anchor.current = element;
  };
  useEffect(() => {
    if (!isManaging) return;
    analytics?.track('board_member_management_entered', { extra_str1: boardId, extra_str2: 'board_menu' });
  }, [isManaging, boardId, analytics]);

  const filterBy = (id: string) => {
    analytics?.track(assignees.has(id) ? 'board_assignee_filter_removed' : 'board_assignee_filter_tapped', {
      extra_str1: boardId,
      extra_str2: id === UNASSIGNED ? 'unassigned' : id === userId ? 'me' : 'other_member',
      extra_double1: assignees.size,
      extra_double2: members.length,
    });
    toggleAssignee(id);
  };

  const inviteText = formatMessage('_.sharing.inviteBoardMembers');
  return (
    // biome-ignore lint/a11y/useSemanticElements: these are buttons, not the fields of a form.
    <div
      ref={hasButton ? undefined : setAnchor}
      className="ToolBarControlTeamMembers"
      role="group"
      aria-label={formatMessage(hasOtherMembers ? '_.sharing.members' : '_.sharing.invite')}
    >
      {hasOtherMembers && (
        <TeamMemberAvatars
          members={members}
          board={board}
          maxMembers={maxMembers}
          showUnassigned
          hoverDisabled={isManaging}
          tooltipOffset={POPOVER_OFFSET}
          selectedMembers={new Map([...assignees].map((id) => [id, true]))}
          onAvatarClick={filterBy}
        />
      )}
      {hasButton && (
        <TooltipSmallInfo text={inviteText} position="bottom" isActive={hasOtherMembers && !isManaging}>
          {/* One element for both looks keeps the popover anchored when the first member is added. */}
          <BareButton
            ref={setAnchor}
            className={`${getButtonLook('plain')} ToolBarControlTeamMembers__invite`}
            aria-label={inviteText}
            data-tour={TOUR_SELECTORS.TeamMembers}
            aria-expanded={isManaging}
            onClick={() => togglePane('members')}
          >
            <UserRoundPlus aria-hidden />
            {!hasOtherMembers && inviteText}
          </BareButton>
        </TooltipSmallInfo>
      )}
      {manager && (
        <ToolbarPopover
          from={anchor}
          label={formatMessage('_.sharing.members')}
          isVisible={isManaging}
          offset={POPOVER_OFFSET}
          ignoresOutsideClicks={isModalOpen || isTourOpen}
          onClose={() => !isTourOpen && closePane('members')}
        >
          <manager.StoredBoardMemberManager board={board} setModalOpen={setIsModalOpen} />
        </ToolbarPopover>
      )}
    </div>
  );
}
