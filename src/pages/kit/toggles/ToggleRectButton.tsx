import type { ReactNode } from 'react';
import { classNames } from '../utils/classNames';
import './ToggleRectButton.css';

interface ToggleRectButtonProps {
  checked: boolean;
  disabled?: boolean | undefined;
  /** Called with the new value of `checked`. */
  onChange?: ((checked: boolean) => void) | undefined;
  icon?: ReactNode;
  title?: ReactNode;
}

/** A checkbox styled as a tile with an icon. */
export function ToggleRectButton({
  checked,
  disabled = false,
  onChange,
  icon,
  title,
}: ToggleRectButtonProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: the whole tile is the click target
    <button
      type="button"
      role="checkbox"
      aria-checked={checked}
      disabled={disabled}
      className={classNames(
        'ToggleRectButton',
        checked && 'ToggleRectButton--checked',
        disabled && 'ToggleRectButton--disabled',
      )}
      onClick={() => onChange?.(!checked)}
    >
      <span className="ToggleRectButton__icon">{icon}</span>
      {title}
    </button>
  );
}
