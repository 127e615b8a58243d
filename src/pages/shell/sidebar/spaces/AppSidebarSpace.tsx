import { Users } from 'lucide-react';
import { useMemo } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { isBoard, useSyncSpaceBoards } from '../../../data/workspaces/useSyncSpaceBoards';
import type { UnreadBoards } from '../../../data/workspaces/useSyncUnreadBoards';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { AppSidebarSection } from '../AppSidebarSection';
import { AppSidebarBoards } from './AppSidebarBoards';

interface AppSidebarSpaceProps {
  space: SpaceRecord;
  isAdmin: boolean;
  unreadBoards: UnreadBoards;
}

/** The section of one workspace, with the boards that the user is a member of. */
export function AppSidebarSpace({ space, unreadBoards }: AppSidebarSpaceProps) {
  const { formatMessage } = useI18n();
  const spaceBoards = useSyncSpaceBoards(space.id);
  const boards = useMemo(() => spaceBoards.filter(isBoard), [spaceBoards]);
  const hint = formatMessage('_.sidebar.hint.spaces');
  return (
    <AppSidebarSection
      name={space.id}
      title={space.name}
      isTitlePrivate
      count={boards.length}
      adornment={
        <TooltipSmallInfo as="span" text={hint} delay={150}>
          <Users className="u-small-icon" role="img" aria-label={hint} />
        </TooltipSmallInfo>
      }
    >
      <AppSidebarBoards spaceType={space.spaceType} boards={boards} unreadBoards={unreadBoards} />
    </AppSidebarSection>
  );
}
