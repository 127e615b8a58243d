/*
 * Puts the themed menu class around a `DropdownMenuList` and provides no context of its own. It
 * passes neither `takesFocus` nor `isClosing`, so mounting it moves no focus and the list blocks
 * no clicks.
 */
import type { ReactNode } from 'react';
import { DropdownMenuList } from './DropdownMenuList';
import { type DropdownMenuTheme, getMenuClassName } from './dropdownMenuTheme';
import './DropdownMenu.css';

interface DropdownMenuContentProps {
  theme?: DropdownMenuTheme | undefined;
  className?: string | undefined;
  children?: ReactNode;
}

/** A menu without its own popover, for use inside another popover. */
export function DropdownMenuContent({ theme = 'default', className, children }: DropdownMenuContentProps) {
  return (
    <div className={getMenuClassName(theme, className)}>
      <DropdownMenuList>{children}</DropdownMenuList>
    </div>
  );
}
