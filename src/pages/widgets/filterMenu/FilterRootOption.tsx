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
  /** In the chevron's place. Null leaves the place empty. */
  endAdornment?: ReactNode;
  isActive?: boolean | undefined;
  /** For an entry that has a side panel. */
  isExpanded?: boolean | undefined;
  /** The pointer rests on it, or it is pressed. */
  onActivate?: (() => void) | undefined;
  onClick?: (() => void) | undefined;
}

/** The row of an entry. */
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
  const activateSoon = useDebounceCallback(activate, SELECT_DELAY);
  const activateWithArrow = useMenuArrowKey('in', activate);
  const press = () => {
    activateSoon.cancel();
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
      // An adornment is a control of its own.
      onClick={endAdornment ? undefined : press}
      onKeyDown={activateWithArrow}
      onMouseEnter={() => activateSoon()}
      onMouseLeave={() => activateSoon.cancel()}
    >
      {text}
    </DropdownMenuItem>
  );
}
