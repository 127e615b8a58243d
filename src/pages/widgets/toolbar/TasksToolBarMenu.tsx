/*
 * Shows an icon button whose click opens a dropdown menu. The name is the button's accessible
 * label, and it appears either as text beside the icon or in a tooltip, which stays off while the
 * menu is open.
 */
import type { ReactNode } from 'react';
import { BareButton } from '../../kit/buttons/BareButton';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { useContextMenu } from '../../kit/menus/useContextMenu';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import './TasksToolBarMenu.css';

interface TasksToolBarMenuProps {
  name: string;
  icon: ReactNode;
  isNameShown?: boolean | undefined;
  /** Disabling the button also closes its menu. */
  disabled?: boolean | undefined;
  /**
   * Called on each render, even while the menu is closed, so it should stay cheap and free of side
   * effects.
   */
  renderItems: (close: () => void) => ReactNode;
}

/** A toolbar button that opens a dropdown menu. */
export function TasksToolBarMenu({
  name,
  icon,
  isNameShown = false,
  disabled = false,
  renderItems,
}: TasksToolBarMenuProps) {
  const menu = useContextMenu({ enabled: false });
  // Runs during render; the `isOpen` check keeps a disabled button from calling `close` again each
  // time.
  if (disabled && menu.isOpen) menu.close();
  return (
    <>
      <TooltipSmallInfo text={name} position="bottom" isActive={!isNameShown && !menu.isOpen}>
        <BareButton
          className={`${getButtonLook('plain')} TasksToolBar__button`}
          aria-label={name}
          aria-expanded={menu.isOpen}
          disabled={disabled}
          onClickNative={menu.open}
        >
          {icon}
          {isNameShown && name}
        </BareButton>
      </TooltipSmallInfo>
      {menu.renderMenu(renderItems(menu.close))}
    </>
  );
}
