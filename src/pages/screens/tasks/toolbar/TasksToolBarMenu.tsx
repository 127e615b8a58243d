/*
 * Pairs a toolbar button with a menu that a click opens, and passes `close` to the item renderer
 * so that an item can shut the menu itself. The tooltip stands in for the name, so it is active
 * just while the name is hidden and the menu is closed.
 */
import type { ReactNode } from 'react';
import { BareButton } from '../../../kit/buttons/BareButton';
import { getButtonLook } from '../../../kit/buttons/buttonLook';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';

interface TasksToolBarMenuProps {
  name: string;
  icon: ReactNode;
  isNameShown?: boolean | undefined;
  /** Closes the menu too. */
  disabled: boolean;
  renderItems: (close: () => void) => ReactNode;
}

/** A button of the toolbar and the menu under it. */
export function TasksToolBarMenu({
  name,
  icon,
  isNameShown = false,
  disabled,
  renderItems,
}: TasksToolBarMenuProps) {
  const menu = useContextMenu({ enabled: false });
  // The `isOpen` test keeps `close` from being called again on each disabled render.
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
