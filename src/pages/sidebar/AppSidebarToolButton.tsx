import type { ReactNode } from 'react';
import { IconButton } from '../kit/menus/IconButton';
import { TooltipSmallInfo } from '../kit/overlays/TooltipSmallInfo';

interface AppSidebarToolButtonProps {
  label: string;
  /** The icon. */
  children: ReactNode;
  className?: string;
  onClick: () => void;
}

/** A small button in the sidebar that is an icon alone. */
export function AppSidebarToolButton({ label, children, className, onClick }: AppSidebarToolButtonProps) {
  return (
    <TooltipSmallInfo className={className} text={label} position="bottom">
      <IconButton size="small" aria-label={label} onClick={onClick}>
        {children}
      </IconButton>
    </TooltipSmallInfo>
  );
}
