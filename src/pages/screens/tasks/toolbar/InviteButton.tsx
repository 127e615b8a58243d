import { UserRoundPlus } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncSpaces } from '../../../data/workspaces/useSyncSpaces';
import { BareButton } from '../../../kit/buttons/BareButton';
import { getButtonLook } from '../../../kit/buttons/buttonLook';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { useShareList } from './useShareList';

/** Shown only to a user without a workspace. */
export function InviteButton({ theme }: { theme: 'label' | 'icon' }) {
  const text = useI18n().formatMessage('_.sharing.inviteBoardMembers');
  const shareList = useShareList();
  if (useSyncSpaces().size > 0) return null;
  return (
    <TooltipSmallInfo text={text} position="bottom" isActive={theme === 'icon'}>
      <BareButton
        className={`${getButtonLook('plain')} TasksToolBar__button`}
        aria-label={text}
        onClick={shareList}
      >
        <UserRoundPlus aria-hidden />
        {theme === 'label' && text}
      </BareButton>
    </TooltipSmallInfo>
  );
}
