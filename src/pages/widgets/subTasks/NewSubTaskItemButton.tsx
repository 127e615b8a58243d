import { Plus } from 'lucide-react';
import type { FocusEvent, Ref } from 'react';
import { BareButton } from '../../kit/buttons/BareButton';
import './NewSubTaskItemButton.css';

interface NewSubTaskItemButtonProps {
  ref?: Ref<HTMLButtonElement> | undefined;
  label: string;
  onClick: () => void;
}

/** Opens the field for adding sub-tasks or checklist items when clicked or reached with Tab. */
export function NewSubTaskItemButton({ ref, label, onClick }: NewSubTaskItemButtonProps) {
  // `relatedTarget` is null when the field has just closed or the window regains the focus. Neither case
  // should open the field.
  const openOnKeyboardFocus = ({ relatedTarget, target }: FocusEvent) => {
    if (relatedTarget && target.matches(':focus-visible')) onClick();
  };
  return (
    <BareButton ref={ref} className="NewSubTaskItemButton" onClick={onClick} onFocus={openOnKeyboardFocus}>
      <Plus className="u-small-icon" aria-hidden />
      {label}
    </BareButton>
  );
}
