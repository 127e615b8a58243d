/*
 * Renders a label and a button with the current text, and shows the caller's options in a popover
 * anchored to that button. The open state lives here. Callers get `close` through the render
 * function and must call it themselves after a choice, since choosing an option does not close the
 * popover by itself.
 */
import { ChevronDown } from 'lucide-react';
import { type ReactNode, useId, useRef, useState } from 'react';
import { BareButton } from '../../../kit/buttons/BareButton';
import { DropdownMenuList } from '../../../kit/menus/dropdown/DropdownMenuList';
import { PickerPopover } from '../../../kit/tooltips/PickerPopover';
import './DropDown.css';

interface DropDownProps {
  label: string;
  /** Describes the chosen value. */
  text: string;
  /** Receives a function that closes the popover. */
  children: (close: () => void) => ReactNode;
}

/** A labelled field that opens a picker in a popover. */
export function DropDown({ label, text, children }: DropDownProps) {
  // Ties the label and the value text together: aria-labelledby names both elements, so the button
  // is announced with its label followed by its current value.
  const id = useId();
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  // Shared by the popover's own onClose and the rendered children.
  const close = () => setIsOpen(false);
  return (
    <div className="DropDown">
      <span id={id} className="DropDown__label">
        {label}
      </span>
      <BareButton
        ref={button}
        className="DropDown__field"
        aria-labelledby={`${id} ${id}-text`}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        <span id={`${id}-text`} className="u-cut">
          {text}
        </span>
        <ChevronDown className="u-small-icon" aria-hidden />
      </BareButton>
      <PickerPopover from={button} label={label} isVisible={isOpen} onClose={close}>
        <div className="DropDown__content">
          <DropdownMenuList>{children(close)}</DropdownMenuList>
        </div>
      </PickerPopover>
    </div>
  );
}
