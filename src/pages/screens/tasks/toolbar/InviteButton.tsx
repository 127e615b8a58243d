import { UserRoundPlus } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncSpaces } from '../../../data/workspaces/useSyncSpaces';
import { BareButton } from '../../../kit/buttons/BareButton';
import { getButtonLook } from '../../../kit/buttons/buttonLook';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { usePushDeepLink } from '../../../navigation/deepLinks/usePushDeepLink';

/** Offers a user without a workspace to create one, since a list can only be shared as a board. */
export function InviteButton({ theme }: { theme: 'label' | 'icon' }) {
  const text = useI18n().formatMessage('_.sharing.inviteBoardMembers');
  const pushDeepLink = usePushDeepLink();
  if (useSyncSpaces().size > 0) return null;
  return (
    <TooltipSmallInfo text={text} position="bottom" isActive={theme === 'icon'}>
      <BareButton
        className={`${getButtonLook('plain')} TasksToolBar__button`}
        aria-label={text}
        onClick={() => pushDeepLink(new Map([['action', 'createspace']]))}
      >
        <UserRoundPlus aria-hidden />
        {theme === 'label' && text}
      </BareButton>
    </TooltipSmallInfo>
  );
}
