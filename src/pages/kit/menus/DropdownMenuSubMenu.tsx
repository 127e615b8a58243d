/*
 * Renders a menu item together with the menu that opens beside it. Which sub-menu is open is kept
 * in the surrounding `DropdownContext` as a single ID, so opening one closes its sibling. Clicks
 * and arrow keys are handled here and kept from the outer menu where both would react.
 */
import { type KeyboardEvent, type ReactNode, useContext, useRef } from 'react';
import { I18nFormatsContext } from '../../../i18n/useI18n';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../keys/useKeyboardShortcut';
import { DropdownContext, NO_SUB_MENU } from './DropdownContext';
import { DropdownMenuItem } from './DropdownMenuItem';
import { DropdownMenuList } from './DropdownMenuList';
import { type DropdownMenuTheme, getMenuClassName } from './dropdownMenuTheme';
import { Tooltip2 } from './Tooltip2';
import './DropdownMenuSubMenu.css';

interface DropdownMenuSubMenuProps {
  id: string;
  label: ReactNode;
  disabled?: boolean | undefined;
  /** Of the menu that opens. */
  theme?: DropdownMenuTheme | undefined;
  children?: ReactNode;
}

/** An item that opens more items beside it. */
export function DropdownMenuSubMenu({
  id,
  label,
  disabled,
  theme = 'default',
  children,
}: DropdownMenuSubMenuProps) {
  const row = useRef<HTMLDivElement>(null);
  const { selectedId, setSelectedId } = useContext(DropdownContext);
  const isOpen = selectedId === id;
  const isRightToLeft = useContext(I18nFormatsContext)?.direction === 'rtl';

  const open = () => setSelectedId(id);
  // Clears the selection without comparing IDs. It is only called from inside the open sub-menu,
  // when this ID is the selected one.
  const close = () => setSelectedId(null);
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, close);
  // Opening goes forwards and closing goes backwards in the reading direction. From left to right,
  // ArrowRight opens and ArrowLeft closes; from right to left, the comparison swaps them. Other
  // keys return early and bubble on to the outer menu.
  const onArrow = (action: () => void, isForwards: boolean) => (event: KeyboardEvent) => {
    if (event.key !== (isForwards === isRightToLeft ? 'ArrowLeft' : 'ArrowRight')) return;
    event.preventDefault();
    // React events bubble through the component tree, so an outer menu would otherwise receive the
    // same key press.
    event.stopPropagation();
    action();
  };

  // The inner context replaces the outer one, so the items inside don't change the selection that
  // keeps this menu open. The close shortcut is overridden while the content is mounted, so that
  // it closes this level through `close`.
  return (
    <>
      <DropdownMenuItem
        ref={row}
        id={id}
        withArrow
        disabled={disabled}
        aria-expanded={isOpen}
        onClick={open}
        onKeyDown={onArrow(open, true)}
      >
        {label}
      </DropdownMenuItem>
      <Tooltip2 from={row} isVisible={isOpen} position="right-start" offset={4} animationDelay={0}>
        {/* biome-ignore lint/a11y/noStaticElementInteractions: it only keeps what happens inside from the outer menu. */}
        <div
          className={getMenuClassName(theme, 'DropdownMenu--subMenu')}
          onClick={(event) => event.stopPropagation()}
          onKeyDown={onArrow(close, false)}
        >
          <DropdownContext value={NO_SUB_MENU}>
            <KeyboardShortcutsGlobalOverride shortcuts={[closeShortcut]}>
              <DropdownMenuList takesFocus="whenOpenedByKeyboard">{children}</DropdownMenuList>
            </KeyboardShortcutsGlobalOverride>
          </DropdownContext>
        </div>
      </Tooltip2>
    </>
  );
}
