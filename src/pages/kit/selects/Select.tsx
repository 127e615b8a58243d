import { ChevronDown } from 'lucide-react';
import { classNames } from '../utils/classNames';
import { BareSelect, type BareSelectProps } from './BareSelect';
import './Select.css';

export interface SelectProps
  extends Pick<
    BareSelectProps,
    'aria-label' | 'aria-labelledby' | 'disabled' | 'id' | 'onChange' | 'options' | 'placeholder' | 'value'
  > {
  theme?: 'default' | 'modern' | undefined;
}

/**
 * The default select, built on the native element. Use `SimpleSelect` for typed values or a custom trigger,
 * `SelectWithUnderline` inside a sentence, and `SelectButton` to open a custom picker.
 */
export function Select({ theme = 'default', ...selectProps }: SelectProps) {
  return (
    <span
      className={classNames(
        'Select',
        theme === 'modern' && 'Select--modernTheme',
        selectProps.disabled && 'Select--disabled',
      )}
    >
      <BareSelect
        {...selectProps}
        className="Select__select"
        renderLabel={({ label, isPlaceholder }) => (
          <span className="Select__labelContainer" data-placeholder={isPlaceholder || undefined} aria-hidden>
            <span className="Select__label">{label}</span>
            <ChevronDown className="u-small-icon" />
          </span>
        )}
      />
    </span>
  );
}
