/*
 * Pairs a menu item with a side panel anchored to it. Whether the panel is open isn't kept here
 * but derived from the menu's shared `selectedId`, so selecting another item closes it. A click,
 * the arrow key or a long enough hover selects the ID, and the panel's `onClose` resets it to
 * null.
 */
import { type ReactNode, useContext, useRef } from 'react';
import { useMenuArrowKey } from '../useMenuArrowKey';
import { DropdownContext } from './DropdownContext';
import { DropdownMenuItem } from './DropdownMenuItem';
import { DropdownMenuSidePanel } from './DropdownMenuSidePanel';
import type { DropdownMenuTheme } from './dropdownMenuTheme';

interface DropdownMenuSubMenuProps {
  /**
   * Must be unique within the menu, or two panels would open together.
   */
  id: string;
  label: ReactNode;
  disabled?: boolean | undefined;
  /** Marks the item, for example because the current choice is in its sub-menu. */
  selected?: boolean | undefined;
  /** The theme of the sub-menu. */
  theme?: DropdownMenuTheme | undefined;
  children?: ReactNode;
}

/** A menu item that opens a sub-menu next to it. */
export function DropdownMenuSubMenu({
  id,
  label,
  disabled,
  selected,
  theme,
  children,
}: DropdownMenuSubMenuProps) {
  const row = useRef<HTMLDivElement>(null);
  const { selectedId, setSelectedId } = useContext(DropdownContext);
  const isOpen = selectedId === id;
  // Sets the ID rather than toggling it, so clicking an item whose panel is already open leaves it
  // open.
  const open = () => setSelectedId(id);
  const openWithArrow = useMenuArrowKey('in', open);

  return (
    <>
      <DropdownMenuItem
        ref={row}
        id={id}
        withArrow
        disabled={disabled}
        selected={selected}
        aria-expanded={isOpen}
        onClick={open}
        onKeyDown={openWithArrow}
      >
        {label}
      </DropdownMenuItem>
      <DropdownMenuSidePanel from={row} isOpen={isOpen} onClose={() => setSelectedId(null)} theme={theme}>
        {children}
      </DropdownMenuSidePanel>
    </>
  );
}
