import { ChevronDown, UserMinus } from 'lucide-react';
import type { Ref } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { WorkspacePermissionLevel } from '../../../../model/enums/WorkspacePermissionLevel';
import { getButtonLook } from '../../../kit/buttons/buttonLook';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import type { WorkspaceMember } from './memberChanges';
import './WorkspaceMemberPicker.css';

const LEVEL_NAMES = {
  [WorkspacePermissionLevel.ADMIN]: '_.permission.admin',
  [WorkspacePermissionLevel.MEMBER]: '_.permission.member',
  [WorkspacePermissionLevel.GUEST]: '_.permission.guest',
} as const;

interface WorkspaceMemberPickerProps {
  ref: Ref<HTMLButtonElement>;
  member: WorkspaceMember;
  /** Users can't change their own level. */
  isCurrentUser: boolean;
  isLoading: boolean;
  onLevelChange: (level: WorkspacePermissionLevel) => void;
  /** Called for "Remove", and on the user's own row for "Leave". */
  onRemove: () => void;
}

/** A member's level, with a menu that changes it or removes the member. */
export function WorkspaceMemberPicker({
  ref,
  member: { name, email, permissionLevel },
  isCurrentUser,
  isLoading,
  onLevelChange,
  onRemove,
}: WorkspaceMemberPickerProps) {
  const { formatMessage } = useI18n();
  const menu = useContextMenu({ enabled: false });
  const choose = (action: () => void) => () => {
    menu.close();
    action();
  };
  return (
    <>
      <button
        ref={ref}
        type="button"
        className={`${getButtonLook('plain')} WorkspaceMemberPicker`}
        aria-description={name || email}
        aria-expanded={menu.isOpen}
        aria-busy={isLoading || undefined}
        onClick={isLoading ? undefined : menu.open}
      >
        {formatMessage(LEVEL_NAMES[permissionLevel])}
        {isLoading ? <LoadingSpinnerIcon /> : <ChevronDown className="u-small-icon" aria-hidden />}
      </button>
      {menu.renderMenu(
        <>
          {!isCurrentUser &&
            Object.values(WorkspacePermissionLevel).map((level) => (
              <DropdownMenu.Item
                key={level}
                selected={level === permissionLevel}
                onClick={choose(() => onLevelChange(level))}
              >
                {formatMessage(LEVEL_NAMES[level])}
              </DropdownMenu.Item>
            ))}
          <DropdownMenu.Item
            icon={<UserMinus aria-hidden />}
            withDivider={!isCurrentUser}
            onClick={choose(onRemove)}
          >
            {formatMessage(isCurrentUser ? '_.buttons.leave' : '_.buttons.remove')}
          </DropdownMenu.Item>
        </>,
      )}
    </>
  );
}
