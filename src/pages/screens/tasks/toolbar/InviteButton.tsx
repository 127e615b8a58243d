/*
 * A toolbar button that starts workspace creation with the source `share_list`. It renders nothing
 * as soon as the user has one workspace or more, and the theme decides whether its text stands
 * beside the icon or in a tooltip.
 */
import { UserRoundPlus } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncSpaces } from '../../../data/workspaces/useSyncSpaces';
import { useOpenWorkspaceCreation } from '../../../data/workspaces/workspaceDialogs';
import { BareButton } from '../../../kit/buttons/BareButton';
import { getButtonLook } from '../../../kit/buttons/buttonLook';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';

/**
 * Offers to create a workspace, since a list can only be shared as a board. Shown only to a user without a
 * workspace.
 */
export function InviteButton({ theme }: { theme: 'label' | 'icon' }) {
  const text = useI18n().formatMessage('_.buttons.share');
  const openWorkspaceCreation = useOpenWorkspaceCreation();
  // The hooks above come before this return, since React needs the same hooks in the same order on
  // every render.
  if (useSyncSpaces().size > 0) return null;
  return (
    <TooltipSmallInfo text={text} position="bottom" isActive={theme === 'icon'}>
      <BareButton
        className={`${getButtonLook('plain')} TasksToolBar__button`}
        aria-label={text}
        onClick={() =>
          openWorkspaceCreation({
            source: 'share_list',
            choiceModalHeading: 'AppSidebarWorkspaceButtonChoiceModal.heading-2',
          })
        }
      >
        <UserRoundPlus aria-hidden />
        {theme === 'label' && text}
      </BareButton>
    </TooltipSmallInfo>
  );
}
