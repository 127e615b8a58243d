import type { ReactNode, Ref } from 'react';
import { IconButton } from '../../kit/buttons/IconButton';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';

interface AppHeaderControlButtonProps {
  ref?: Ref<HTMLButtonElement>;
  /** The button's icon. */
  children: ReactNode;
  label: string;
  /** The tooltip's text. Omit it to show no tooltip. */
  title?: string | undefined;
  disabled?: boolean;
  /** Whether the button's popover is open. Omit it for a button without one. */
  isExpanded?: boolean | undefined;
  onClick: () => void;
}

export function AppHeaderControlButton({
  ref,
  children,
  label,
  title,
  disabled = false,
  isExpanded,
  onClick,
}: AppHeaderControlButtonProps) {
  return (
    <TooltipSmallInfo text={title} position="bottom-end" excludeArrow>
      {/* The `disabled` attribute would make the button lose the focus right after a click. */}
      <IconButton
        ref={ref}
        className="AppHeaderControlButton"
        aria-label={label}
        aria-disabled={disabled}
        aria-expanded={isExpanded}
        isOn={isExpanded}
        onClick={disabled ? undefined : onClick}
      >
        {children}
      </IconButton>
    </TooltipSmallInfo>
  );
}
