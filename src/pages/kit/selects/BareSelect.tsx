import { type ComponentProps, type ReactNode, useRef } from 'react';
import { classNames } from '../utils/classNames';
import { rafBatch } from '../utils/rafBatch';
import './BareSelect.css';

export interface SelectOption {
  value: string | number;
  label: ReactNode;
}

export interface SelectLabel {
  isPlaceholder: boolean;
  label: ReactNode;
}

export interface BareSelectProps extends Omit<ComponentProps<'select'>, 'value' | 'onChange'> {
  placeholder?: ReactNode;
  options: readonly SelectOption[];
  value?: string | number | null | undefined;
  /** Called with the selected value as a string, even for numeric options. */
  onChange: (value: string) => void;
  /** Renders the visible control. The transparent `<select>` is positioned on top of it. */
  renderLabel: (label: SelectLabel) => ReactNode;
}

/** The base of `Select` and `SelectWithUnderline`. Use it directly only for a differently styled control. */
export function BareSelect({
  placeholder,
  options,
  value,
  onChange,
  renderLabel,
  className,
  ...selectProps
}: BareSelectProps) {
  const isKeyboardUsed = useRef(false);
  const chosen = options.find((option) => option.value === value);

  return (
    <>
      <select
        {...selectProps}
        className={classNames('BareSelect', className)}
        value={chosen?.value ?? ''}
        onKeyDown={(event) => {
          isKeyboardUsed.current = true;
          // Escape should close the option list but not the surrounding dialog.
          if (event.key === 'Escape' && event.currentTarget.matches(':open')) event.stopPropagation();
        }}
        onClick={() => {
          isKeyboardUsed.current = false;
        }}
        onChange={(event) => {
          const select = event.target;
          onChange(select.value);
          // Wait a frame, because the option list returns the focus to the select as it closes.
          if (!isKeyboardUsed.current) rafBatch(() => select.blur());
        }}
      >
        <optgroup>
          {/* Without it, the browser would preselect the first option, and choosing that would change nothing. */}
          {!chosen && (
            <option value="" disabled>
              {placeholder}
            </option>
          )}
          {options.map((option) => (
            <option key={option.value} value={option.value}>
              {option.label}
            </option>
          ))}
        </optgroup>
      </select>
      {renderLabel({ isPlaceholder: !chosen, label: chosen ? chosen.label : placeholder })}
    </>
  );
}
