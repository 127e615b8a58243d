import { useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { AssigneesPopover } from './AssigneesPopover';
import { useAssignedMembers } from './useAssignedMembers';

export interface AssigneesIndicatorProps {
  sectionId: string;
  /** Public user IDs. */
  owners: readonly string[];
  isEditable: boolean;
  tabIndex?: number | undefined;
  onChange: (owners: readonly string[]) => void;
}

/** The state of a button that shows assignees and toggles their picker. The picker mounts on first use. */
export function useAssigneesPopover({
  sectionId,
  owners,
  isEditable,
  tabIndex,
  onChange,
}: AssigneesIndicatorProps) {
  const { formatMessage } = useI18n();
  const { boardId, members } = useAssignedMembers(sectionId, owners);
  const button = useRef<HTMLButtonElement>(null);
  /** Undefined until the picker is opened for the first time. */
  const [isOpen, setIsOpen] = useState<boolean>();
  if (isOpen && !isEditable) setIsOpen(false);
  const label = formatMessage(members.length > 0 ? '_.filters.assignees' : '_.sharing.assign');
  return {
    members,
    /** Starts the button's name, which the avatars complete. */
    label: <span className="u-visually-hidden">{label}</span>,
    buttonProps: {
      ref: button,
      tabIndex,
      disabled: !isEditable,
      'aria-expanded': isOpen ?? false,
      onClick: () => setIsOpen(!isOpen),
    },
    popover: isOpen !== undefined && (
      <AssigneesPopover
        from={button}
        isVisible={isOpen}
        boardId={boardId}
        owners={owners}
        onChange={onChange}
        onClose={() => setIsOpen(false)}
      />
    ),
  };
}
