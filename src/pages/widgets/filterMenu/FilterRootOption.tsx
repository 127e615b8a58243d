import type { ReactNode, Ref } from 'react';
import { useDebounceCallback } from '../../kit/hooks/useDebounceCallback';
import { DropdownMenuItem, SELECT_DELAY } from '../../kit/menus/dropdown/DropdownMenuItem';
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
  const activateAfterDelay = useDebounceCallback(activate, SELECT_DELAY);
  const activateWithArrow = useMenuArrowKey('in', activate);
  const handleClick = () => {
    activateAfterDelay.cancel();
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
      onMouseEnter={() => activateAfterDelay()}
      onMouseLeave={() => activateAfterDelay.cancel()}
    >
      {text}
    </DropdownMenuItem>
  );
}
