import type { ReactNode, Ref } from 'react';
import { IconButton } from '../../kit/buttons/IconButton';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';

interface AppHeaderControlButtonProps {
  ref?: Ref<HTMLButtonElement>;
  /** The icon. */
  children: ReactNode;
  label: string;
  /** The tooltip's text; without it there is none. */
  title?: string | undefined;
  disabled?: boolean;
  onClick: () => void;
}

export function AppHeaderControlButton({
  ref,
  children,
  label,
  title,
  disabled = false,
  onClick,
}: AppHeaderControlButtonProps) {
  return (
    <TooltipSmallInfo text={title} position="bottom-end" excludeArrow>
      {/* Really disabling it would take the focus away from whoever has just pressed it. */}
      <IconButton
        ref={ref}
        className="AppHeaderControlButton"
        aria-label={label}
        aria-disabled={disabled}
        onClick={disabled ? undefined : onClick}
      >
        {children}
      </IconButton>
    </TooltipSmallInfo>
  );
}
