import type { ReactNode } from 'react';
import { classNames } from '../utils/classNames';
import './ToggleRectButton.css';

interface ToggleRectButtonProps {
  checked: boolean;
  disabled?: boolean | undefined;
  /** Gets what `checked` should become. */
  onChange?: ((checked: boolean) => void) | undefined;
  icon?: ReactNode;
  title?: ReactNode;
}

/** A choice as a tile with an icon. */
export function ToggleRectButton({
  checked,
  disabled = false,
  onChange,
  icon,
  title,
}: ToggleRectButtonProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: the whole tile is what people press.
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
