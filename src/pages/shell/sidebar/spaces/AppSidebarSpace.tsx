import { LayoutTemplate, Plus, Search, ShoppingBasket, Users } from 'lucide-react';
import { memo } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useSyncSpaceBoards } from '../../../data/workspaces/useSyncSpaceBoards';
import type { UnreadBoards } from '../../../data/workspaces/useSyncUnreadBoards';
import { useTeamWorkspacePermissions } from '../../../data/workspaces/useTeamWorkspacePermissions';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { TOUR_SELECTORS } from '../../../widgets/onboardingTour/TOUR_SELECTORS';
import { AppSidebarSection } from '../AppSidebarSection';
import { AppSidebarToolButton } from '../AppSidebarToolButton';
import { AppSidebarBoards } from './AppSidebarBoards';
import type { BoardDialog } from './AppSidebarSpaceDialogs';
import { AppSidebarSpaceMenu } from './AppSidebarSpaceMenu';
import { CreateBoardWithAiItem } from './CreateBoardWithAiItem';
import './AppSidebarSpace.css';

const ADD_ITEMS = [
  { dialog: 'create', text: '_.boards.create', Icon: Plus },
  { dialog: 'grocery', text: '_.boards.createGroceryList', Icon: ShoppingBasket },
  { dialog: 'browse', text: '_.boards.join-existing', Icon: Search },
  { dialog: 'templates', text: '_.boards.create-from-templates', Icon: LayoutTemplate },
] as const;

interface AppSidebarSpaceProps {
  space: SpaceRecord;
  isAdmin: boolean;
  unreadBoards: UnreadBoards;
  onOpenDialog: (spaceId: string, dialog: BoardDialog) => void;
}

/** The section of one workspace, with the boards and grocery lists that the user is a member of. */
export const AppSidebarSpace = memo(function AppSidebarSpace({
  space,
  isAdmin,
  unreadBoards,
  onOpenDialog,
}: AppSidebarSpaceProps) {
  const { formatMessage } = useI18n();
  const { canUserCreateBoard } = useTeamWorkspacePermissions(space);
  const boards = useSyncSpaceBoards(space.id);
  // Whoever joins a workspace is in none of its boards yet. Guests can't join any by themselves.
  const isBrowsingOffered =
    boards.length === 0 && canUserCreateBoard && Object.keys(space.members).length > 1;
  const isFamily = space.spaceType === WorkspaceTypeT.Family;
  const headingMenu = useContextMenu({ enabled: false });
  const rowMenu = useContextMenu({ enabled: false });

  const renderAddMenu = (menu: typeof rowMenu) =>
    menu.renderMenu(
      <>
        {ADD_ITEMS.filter(({ dialog }) => dialog !== 'grocery' || isFamily).map(({ dialog, text, Icon }) => (
          <DropdownMenu.Item
            key={dialog}
            icon={<Icon aria-hidden />}
            onClick={() => {
              menu.close();
              onOpenDialog(space.id, dialog);
            }}
          >
            {formatMessage(text)}
          </DropdownMenu.Item>
        ))}
        <CreateBoardWithAiItem space={space} disabled={!canUserCreateBoard} closeMenu={menu.close} />
      </>,
    );

  const hint = formatMessage('_.sidebar.hint.spaces');
  const addLabel = formatMessage('AppSidebarBoards.addNewBoardButton');
  return (
    <AppSidebarSection
      name={space.id}
      tourAnchor={TOUR_SELECTORS.SidebarWorkspace}
      title={space.name}
      isTitlePrivate
      count={boards.length}
      adornment={
        <TooltipSmallInfo as="span" text={hint} delay={150}>
          <Users className="u-small-icon" role="img" aria-label={hint} />
        </TooltipSmallInfo>
      }
      menu={isAdmin && <AppSidebarSpaceMenu space={space} />}
      tools={
        <>
          <AppSidebarToolButton
            label={addLabel}
            disabled={!canUserCreateBoard}
            isExpanded={headingMenu.isOpen}
            onClick={headingMenu.open}
          >
            <Plus aria-hidden />
          </AppSidebarToolButton>
          {renderAddMenu(headingMenu)}
        </>
      }
    >
      <AppSidebarBoards spaceType={space.spaceType} boards={boards} unreadBoards={unreadBoards} />
      {isBrowsingOffered && (
        <li className="AppSidebarSpace__add">
          <button type="button" onClick={() => onOpenDialog(space.id, 'browse')}>
            <Search aria-hidden />
            <span className="u-cut">{formatMessage('_.boards.join-existing')}</span>
          </button>
        </li>
      )}
      <li className="AppSidebarSpace__add">
        <button
          type="button"
          disabled={!canUserCreateBoard}
          aria-expanded={rowMenu.isOpen}
          onClick={rowMenu.open}
        >
          <Plus aria-hidden />
          <span className="u-cut">{addLabel}</span>
        </button>
        {renderAddMenu(rowMenu)}
      </li>
    </AppSidebarSection>
  );
});
