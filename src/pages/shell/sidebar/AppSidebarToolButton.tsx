import type { ReactNode } from 'react';
import { IconButton } from '../../kit/buttons/IconButton';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';

interface AppSidebarToolButtonProps {
  label: string;
  /** The icon. */
  children: ReactNode;
  /** Shows only while the pointer or the focus is on its heading. */
  isQuiet?: boolean;
  onClick: () => void;
}

/** A small button in the sidebar that is an icon alone. */
export function AppSidebarToolButton({
  label,
  children,
  isQuiet = false,
  onClick,
}: AppSidebarToolButtonProps) {
  return (
    <TooltipSmallInfo
      className={isQuiet ? 'AppSidebarSection__quietTool' : undefined}
      text={label}
      position="bottom"
    >
      <IconButton size="small" aria-label={label} onClick={onClick}>
        {children}
      </IconButton>
    </TooltipSmallInfo>
  );
}
