/*
 * Renders a menu as a `Tooltip2` popover and shares one `selectedId` with its items through
 * `DropdownContext`. Hovering or activating an item sets that ID, and the sub-menu with the same
 * ID shows its panel, so opening one sub-menu closes another. `DropdownMenuList` inside the
 * popover handles focus and keys.
 */
import type { Placement } from '@floating-ui/react-dom';
import { type ReactNode, useMemo, useRef, useState } from 'react';
import { useLatest } from '../../hooks/useLatest';
import { useDismissingPress } from '../../overlays/useDismissingPress';
import { isCssScrollBarSupported } from '../../scroll/isCssScrollBarSupported';
import { Tooltip2, type Tooltip2Props } from '../../tooltips/Tooltip2';
import type { TooltipPosition } from '../../tooltips/tooltipPosition';
import { classNames } from '../../utils/classNames';
import { DropdownContext } from './DropdownContext';
import { DropdownMenuContent } from './DropdownMenuContent';
import { DropdownMenuItem } from './DropdownMenuItem';
import { DropdownMenuList } from './DropdownMenuList';
import { DropdownMenuSubMenu } from './DropdownMenuSubMenu';
import { type DropdownMenuTheme, getMenuClassName } from './dropdownMenuTheme';
import './DropdownMenu.css';

export const DEFAULT_OFFSET = 2;
export const DEFAULT_POSITION: TooltipPosition = 'bottom';
/**
 * Kept outside the component so that each render passes the same array.
 */
export const DEFAULT_FALLBACK_PLACEMENTS: readonly Placement[] = ['top-start', 'right'];

/**
 * The omitted props are set by the menu itself: `style` comes from `width`, and the height limit
 * is always on.
 */
export interface DropdownMenuProps
  extends Omit<Tooltip2Props, 'children' | 'style' | 'theme' | 'keepHeightInViewportBounds'> {
  children?: ReactNode;
  /**
   * A number is in pixels, so 200 gives `200px`; a string is used as a CSS value.
   */
  width?: number | string | undefined;
  theme?: DropdownMenuTheme | undefined;
}

/**
 * A menu anchored to an element or a point. It scrolls if the window is too low for it. The caller must close it on
 * outside clicks and on Escape; `useContextMenu` does both.
 */
export function DropdownMenu({
  children,
  offset = DEFAULT_OFFSET,
  position = DEFAULT_POSITION,
  fallbackPlacements = DEFAULT_FALLBACK_PLACEMENTS,
  className,
  width,
  theme = 'default',
  isVisible,
  persistOnMouseOver = false,
  ...tooltipProps
}: DropdownMenuProps) {
  const [selectedId, setSelectedId] = useState<string | null>(null);
  // Reset on close, so that the menu never reopens with a sub-menu open.
  if (!isVisible && selectedId !== null) setSelectedId(null);
  // Holds the element of the open side panel, which `useItemHover` hands to `waitForPointer`.
  const subMenu = useRef<HTMLElement>(null);
  // Changes only with `selectedId`, so other renders of the menu don't make every context consumer
  // render again.
  const dropdown = useMemo(() => ({ selectedId, setSelectedId, subMenu }), [selectedId]);
  // A ref, so that the list reads the current value at the moment of a click. If the first click
  // of a double click hides the menu, the second is stopped while the menu is still on screen.
  const isClosing = useLatest(!isVisible && !persistOnMouseOver);
  useDismissingPress(isVisible && !persistOnMouseOver);

  // `tooltipProps` is spread first so that the menu's own values win.
  return (
    <DropdownContext value={dropdown}>
      <Tooltip2
        {...tooltipProps}
        isVisible={isVisible}
        persistOnMouseOver={persistOnMouseOver}
        className={classNames(getMenuClassName(theme, className), getScrollbarClassName())}
        offset={offset}
        position={position}
        fallbackPlacements={fallbackPlacements}
        style={width === undefined ? undefined : { width }}
        keepHeightInViewportBounds
      >
        <DropdownMenuList isClosing={isClosing} takesFocus={persistOnMouseOver ? undefined : 'always'}>
          {children}
        </DropdownMenuList>
      </Tooltip2>
    </DropdownContext>
  );
}

DropdownMenu.Content = DropdownMenuContent;
DropdownMenu.Item = DropdownMenuItem;
DropdownMenu.SubMenu = DropdownMenuSubMenu;

function getScrollbarClassName(): string {
  return isCssScrollBarSupported()
    ? 'DropdownMenu--nonSpecCompliantScrollbars'
    : 'DropdownMenu--specCompliantScrollbars';
}
