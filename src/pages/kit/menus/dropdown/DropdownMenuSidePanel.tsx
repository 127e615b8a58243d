import { type ReactNode, type RefObject, useCallback, useContext } from 'react';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../../keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../keys/useKeyboardShortcut';
import { Tooltip2 } from '../../tooltips/Tooltip2';
import { classNames } from '../../utils/classNames';
import { useMenuArrowKey } from '../useMenuArrowKey';
import { DropdownContext, NO_SUB_MENU } from './DropdownContext';
import { DropdownMenuList } from './DropdownMenuList';
import { type DropdownMenuTheme, getMenuClassName } from './dropdownMenuTheme';
import './DropdownMenuSidePanel.css';

interface DropdownMenuSidePanelProps {
  /** The menu item that opens the panel. */
  from: RefObject<HTMLElement | null>;
  isOpen: boolean;
  /** Called on Escape and on the arrow key that points back to the parent menu. */
  onClose: () => void;
  theme?: DropdownMenuTheme | undefined;
  /** Lets the panel grow to almost the window's height, for content such as a calendar. */
  isTall?: boolean | undefined;
  className?: string | undefined;
  children?: ReactNode;
}

/** A panel that opens next to a menu item. */
export function DropdownMenuSidePanel({
  from,
  isOpen,
  onClose,
  theme = 'default',
  isTall = false,
  className,
  children,
}: DropdownMenuSidePanelProps) {
  const { subMenu } = useContext(DropdownContext);
  const setPanel = useCallback(
    (panel: HTMLElement | null) => {
      if (subMenu) subMenu.current = panel;
      return () => {
        // While this panel fades out, the next one may already be open.
        if (subMenu?.current === panel) subMenu.current = null;
      };
    },
    [subMenu],
  );
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, onClose);
  const closeWithArrow = useMenuArrowKey('out', onClose);
  return (
    <Tooltip2 from={from} isVisible={isOpen} position="right-start" offset={4} animationDelay={0}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: only stops events from bubbling */}
      <div
        ref={setPanel}
        className={getMenuClassName(
          theme,
          classNames('DropdownMenu--subMenu', isTall && 'DropdownMenu--tall', className),
        )}
        onClick={(event) => event.stopPropagation()}
        onKeyDown={closeWithArrow}
      >
        <DropdownContext value={NO_SUB_MENU}>
          <KeyboardShortcutsGlobalOverride shortcuts={[closeShortcut]}>
            <DropdownMenuList takesFocus="whenOpenedByKeyboard">{children}</DropdownMenuList>
          </KeyboardShortcutsGlobalOverride>
        </DropdownContext>
      </div>
    </Tooltip2>
  );
}
