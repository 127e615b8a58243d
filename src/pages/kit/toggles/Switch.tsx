import type { ReactNode } from 'react';
import { classNames } from '../utils/classNames';
import './Switch.css';

export interface SwitchProps {
  checked: boolean;
  onChange?: ((checked: boolean) => void) | undefined;
  disabled?: boolean | undefined;
  label?: string | undefined;
  /** The input's ID, for a `<label>` elsewhere. */
  id?: string | undefined;
  /** Rendered on the knob. */
  children?: ReactNode;
  /** `size`, `theme` and `color` only add class names; all variants look the same. */
  size?: 'default' | 'small' | undefined;
  theme?: 'default' | 'new' | undefined;
  color?: 'notification' | undefined;
  hasMargin?: boolean | undefined;
  /** Set when the switch is inside a clickable row. */
  stopClickPropagation?: boolean | undefined;
}

/** A click on the text beside the switch toggles it too if both are in a `<label>`. */
export function Switch({
  checked,
  onChange,
  disabled = false,
  label,
  id,
  children,
  size = 'default',
  theme = 'default',
  color,
  hasMargin = false,
  stopClickPropagation = false,
}: SwitchProps) {
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the handler only stops propagation
    // biome-ignore lint/a11y/noStaticElementInteractions: the handler only stops propagation
    <span
      className={classNames(
        'Switch',
        disabled && 'Switch--disabled',
        hasMargin && 'Switch--hasMargin',
        theme === 'new' && 'Switch--themeNew',
        color === 'notification' && 'Switch--colorNotification',
        size === 'small' && 'Switch--sizeSmall',
      )}
      title={label}
      onClick={stopClickPropagation ? (event) => event.stopPropagation() : undefined}
    >
      <input
        id={id}
        type="checkbox"
        role="switch"
        className="Switch__input"
        aria-label={label}
        checked={checked}
        aria-checked={checked}
        disabled={disabled}
        readOnly={!onChange}
        onChange={onChange && ((event) => onChange(event.target.checked))}
      />
      <span className="Switch__knob">{children}</span>
    </span>
  );
}
