import { type ReactNode, useContext, useRef } from 'react';
import { useMenuArrowKey } from '../useMenuArrowKey';
import { DropdownContext } from './DropdownContext';
import { DropdownMenuItem } from './DropdownMenuItem';
import { DropdownMenuSidePanel } from './DropdownMenuSidePanel';
import type { DropdownMenuTheme } from './dropdownMenuTheme';

interface DropdownMenuSubMenuProps {
  id: string;
  label: ReactNode;
  disabled?: boolean | undefined;
  /** Of the menu that opens. */
  theme?: DropdownMenuTheme | undefined;
  children?: ReactNode;
}

/** An item that opens more items beside it. */
export function DropdownMenuSubMenu({ id, label, disabled, theme, children }: DropdownMenuSubMenuProps) {
  const row = useRef<HTMLDivElement>(null);
  const { selectedId, setSelectedId } = useContext(DropdownContext);
  const isOpen = selectedId === id;
  const open = () => setSelectedId(id);
  const openWithArrow = useMenuArrowKey('in', open);

  return (
    <>
      <DropdownMenuItem
        ref={row}
        id={id}
        withArrow
        disabled={disabled}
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
