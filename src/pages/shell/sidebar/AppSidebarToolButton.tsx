import type { MouseEvent, ReactNode } from 'react';
import { IconButton } from '../../kit/buttons/IconButton';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';

interface AppSidebarToolButtonProps {
  label: string;
  children: ReactNode;
  /** Hides the button until its section heading is hovered or has the focus. */
  isShownOnHover?: boolean;
  disabled?: boolean;
  /** Set on a button that opens a menu. */
  isExpanded?: boolean;
  onClick: (event: MouseEvent) => void;
}

/** An icon button whose label is shown as a tooltip. */
export function AppSidebarToolButton({
  label,
  children,
  isShownOnHover = false,
  disabled,
  isExpanded,
  onClick,
}: AppSidebarToolButtonProps) {
  return (
    <TooltipSmallInfo
      className={isShownOnHover ? 'AppSidebarSection__quietTool u-row-tool' : undefined}
      text={label}
      position="bottom"
      isActive={!isExpanded}
    >
      <IconButton
        size="small"
        aria-label={label}
        aria-expanded={isExpanded}
        disabled={disabled}
        onClickNative={onClick}
      >
        {children}
      </IconButton>
    </TooltipSmallInfo>
  );
}
