import type { ReactNode, Ref } from 'react';
import { DropdownMenuItem } from '../../kit/menus/dropdown/DropdownMenuItem';
import { useItemHover } from '../../kit/menus/dropdown/useItemHover';
import { useMenuArrowKey } from '../../kit/menus/useMenuArrowKey';
import './FilterRootOption.css';

export interface FilterEntryProps {
  text: string;
  startAdornment?: ReactNode;
  disabled?: boolean | undefined;
}

interface FilterRootOptionProps extends FilterEntryProps {
  ref?: Ref<HTMLDivElement> | undefined;
  /** Replaces the chevron. Pass null to show nothing. */
  endAdornment?: ReactNode;
  isActive?: boolean | undefined;
  /** Only set for entries that have a side panel. */
  isExpanded?: boolean | undefined;
  /** Called on click, on the arrow key that opens panels, and after a short hover. */
  onActivate?: (() => void) | undefined;
  onClick?: (() => void) | undefined;
}

/** A row in the top level of the filter menu. */
export function FilterRootOption({
  ref,
  text,
  startAdornment,
  endAdornment,
  isActive = false,
  isExpanded,
  disabled,
  onActivate,
  onClick,
}: FilterRootOptionProps) {
  const activate = () => {
    if (!disabled) onActivate?.();
  };
  const hover = useItemHover(activate);
  const activateWithArrow = useMenuArrowKey('in', activate);
  const handleClick = () => {
    hover.cancel();
    activate();
    onClick?.();
  };
  return (
    <DropdownMenuItem
      ref={ref}
      itemClassName={isActive ? 'FilterRootOption FilterRootOption--isActive' : 'FilterRootOption'}
      icon={startAdornment}
      accessory={endAdornment}
      withArrow={endAdornment === undefined}
      disabled={disabled}
      aria-expanded={isExpanded}
      // The adornment is itself a control, and a button must not contain another control.
      onClick={endAdornment ? undefined : handleClick}
      onKeyDown={activateWithArrow}
      onMouseEnter={hover.start}
      onMouseLeave={hover.cancel}
    >
      {text}
    </DropdownMenuItem>
  );
}
