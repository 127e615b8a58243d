import type { ReactNode } from 'react';
import { IconButton } from '../../kit/buttons/IconButton';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';

interface AppSidebarToolButtonProps {
  label: string;
  children: ReactNode;
  /** Hides the button until its section heading is hovered or has the focus. */
  isShownOnHover?: boolean;
  onClick: () => void;
}

/** An icon button whose label is shown as a tooltip. */
export function AppSidebarToolButton({
  label,
  children,
  isShownOnHover = false,
  onClick,
}: AppSidebarToolButtonProps) {
  return (
    <TooltipSmallInfo
      className={isShownOnHover ? 'AppSidebarSection__quietTool' : undefined}
      text={label}
      position="bottom"
    >
      <IconButton size="small" aria-label={label} onClick={onClick}>
        {children}
      </IconButton>
    </TooltipSmallInfo>
  );
}
