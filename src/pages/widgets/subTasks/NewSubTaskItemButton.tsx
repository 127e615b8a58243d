import { Plus } from 'lucide-react';
import type { FocusEvent, Ref } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { BareButton } from '../../kit/buttons/BareButton';
import './NewSubTaskItemButton.css';

interface NewSubTaskItemButtonProps {
  ref?: Ref<HTMLButtonElement> | undefined;
  onClick: () => void;
}

/** Stands for the row in which sub-tasks are typed; moving on to it with Tab opens that too. */
export function NewSubTaskItemButton({ ref, onClick }: NewSubTaskItemButtonProps) {
  // From nowhere the focus comes when the row has just closed, or when the window is looked at again.
  const openOnArrival = ({ relatedTarget, target }: FocusEvent) => {
    if (relatedTarget && target.matches(':focus-visible')) onClick();
  };
  return (
    <BareButton ref={ref} className="NewSubTaskItemButton" onClick={onClick} onFocus={openOnArrival}>
      <Plus className="u-small-icon" aria-hidden />
      <FormattedMessage id="NewSubTaskItemButton.text" />
    </BareButton>
  );
}
