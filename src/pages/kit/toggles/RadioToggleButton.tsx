import type { ReactNode } from 'react';
import { classNames } from '../utils/classNames';
import './RadioToggleButton.css';

interface RadioToggleButtonProps {
  checked: boolean;
  disabled?: boolean | undefined;
  /** Called with the new value of `checked`. */
  onChange?: ((checked: boolean) => void) | undefined;
  title?: ReactNode;
  theme?: 'default' | 'modern' | 'check' | undefined;
}

/** A labelled checkbox that looks like a radio button. For mutually exclusive options, use `RadioButton`. */
export function RadioToggleButton({
  checked,
  disabled = false,
  onChange,
  title,
  theme = 'default',
}: RadioToggleButtonProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: the whole row is the click target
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
