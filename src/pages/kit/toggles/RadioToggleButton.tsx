import type { ReactNode } from 'react';
import { classNames } from '../utils/classNames';
import './RadioToggleButton.css';

interface RadioToggleButtonProps {
  checked: boolean;
  disabled?: boolean | undefined;
  /** Gets what `checked` should become. */
  onChange?: ((checked: boolean) => void) | undefined;
  title?: ReactNode;
  theme?: 'default' | 'modern' | 'check' | undefined;
}

/** A checkbox that looks like a radio button, with its title. */
export function RadioToggleButton({
  checked,
  disabled = false,
  onChange,
  title,
  theme = 'default',
}: RadioToggleButtonProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: the whole row is what people press.
    <button
      type="button"
      role="checkbox"
      aria-checked={checked}
      disabled={disabled}
      className={classNames(
        'RadioToggleButton',
        disabled && 'RadioToggleButton--disabled',
        theme === 'modern' && 'RadioToggleButton--themeModern',
        theme === 'check' && 'RadioToggleButton--themeCheck',
      )}
      onClick={onChange && (() => onChange(!checked))}
    >
      <span className="RadioToggleButton__ring">
        <span className="RadioToggleButton__marker" />
      </span>
      {title}
    </button>
  );
}
