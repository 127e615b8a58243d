import { type ReactNode, useState } from 'react';
import { captureException } from '../../../model/utils/captureException';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { SideSpinner } from '../../kit/placeholders/SideSpinner';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';

interface AddMemberButtonProps {
  children: ReactNode;
  /** Must show its own error. */
  addMember: () => Promise<unknown>;
}

export function AddMemberButton({ children, addMember }: AddMemberButtonProps) {
  const [isAdding, setIsAdding] = useState(false);

  function add() {
    if (isAdding) return;
    setIsAdding(true);
    // What the row of an added person shows instead, such as their level, takes this place.
    ignoreDoubleClick();
    addMember()
      .catch(captureException)
      .finally(() => setIsAdding(false));
  }

  // A disabled button would lose the focus, so the button is only marked as disabled.
  return (
    <ButtonInlineText theme="action" aria-disabled={isAdding} onClick={add}>
      <SideSpinner isVisible={isAdding}>{children}</SideSpinner>
    </ButtonInlineText>
  );
}
