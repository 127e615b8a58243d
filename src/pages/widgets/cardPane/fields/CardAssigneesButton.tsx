/*
 * Turns a list of owner IDs into avatars on a button and lets the user change that list in a
 * dialog. The IDs are resolved on each render against the given people or the board's stored
 * members, and the result decides between the avatars and the plain "Assign" look. The dialog gets
 * the raw `owners`, not the resolved members, and its changes go straight to `onChange`. Apart
 * from the open flag nothing is kept here, so the parent has to pass the new owners back down.
 */
import { UserRoundPlus } from 'lucide-react';
import { memo, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncBoardSortedMembers } from '../../../data/members/useSyncBoardSortedMembers';
import { CardButton } from '../../../kit/buttons/tools/CardButton';
import { AssigneesDialog } from '../../assignees/AssigneesDialog';
import { compareMemberNames, type Person } from '../../members/memberSearch';
import { TeamMemberAvatars } from '../../members/TeamMemberAvatars';

export interface CardAssigneeData {
  boardId: string | null;
  owners: readonly string[] | null | undefined;
  /** The people to look the owners up in. Defaults to the board's members. */
  boardMembers?: ReadonlyMap<string, Person> | undefined;
  displayName?: boolean | undefined;
  hoverDisabled?: boolean | undefined;
  maxMembers?: number | undefined;
  sortAlphabetically?: boolean | undefined;
  onChange?: ((owners: readonly string[]) => void) | undefined;
}

interface CardAssigneesButtonProps extends CardAssigneeData {
  disabled?: boolean | undefined;
  /** If false, the button always reads "Assign". */
  showMembersOnButton?: boolean | undefined;
  onClick?: (() => void) | undefined;
  /** Called when the picker closes. */
  onClose?: (() => void) | undefined;
}

/** Shows a card's assignees and opens their picker. Owners who have left the board are not shown. */
export const CardAssigneesButton = memo(function CardAssigneesButton({
  boardId,
  owners,
  boardMembers,
  displayName,
  hoverDisabled = false,
  maxMembers = 5,
  sortAlphabetically = true,
  disabled = false,
  showMembersOnButton = true,
  onChange,
  onClick,
  onClose,
}: CardAssigneesButtonProps) {
  const text = useI18n().formatMessage('_.sharing.assign');
  const stored = useSyncBoardSortedMembers(boardId).boardMembers;
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  // Setting state during render makes React render again at once, before the dialog is shown for a
  // disabled button. It also clears the flag for good, so the picker doesn't reappear when the
  // button is enabled again.
  if (disabled && isOpen) setIsOpen(false);
  // An ID with no match becomes an empty array, which `flatMap` drops: owners a, b and c with b
  // unknown give two members. Null or undefined owners give none.
  const members = (owners ?? []).flatMap((id) => (boardMembers ?? stored).get(id) ?? []);
  // Sorting in place is fine here because `flatMap` has just built a new array, so the caller's
  // `owners` keep their order.
  if (sortAlphabetically) members.sort(compareMemberNames);
  const isEmpty = members.length === 0 || !showMembersOnButton;
  return (
    <>
      <CardButton
        ref={button}
        disabled={disabled}
        isEmptyState={isEmpty}
        icon={isEmpty && <UserRoundPlus aria-hidden />}
        onClick={() => {
          onClick?.();
          setIsOpen(true);
        }}
      >
        {isEmpty ? (
          text
        ) : (
          <>
            <span className="u-visually-hidden">{text}</span>
            <TeamMemberAvatars
              members={members}
              maxMembers={maxMembers}
              displayName={displayName ?? false}
              hoverDisabled={hoverDisabled || disabled || isOpen}
            />
            {!disabled && <UserRoundPlus aria-hidden />}
          </>
        )}
      </CardButton>
      <AssigneesDialog
        isVisible={isOpen}
        fromRef={button}
        boardId={boardId}
        owners={owners}
        onChange={(ids) => onChange?.(ids)}
        onClose={() => {
          setIsOpen(false);
          onClose?.();
        }}
      />
    </>
  );
});
