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
  /** Receives the chosen value as text, numbers too. */
  onChange: (value: string) => void;
  /** Draws the closed control; the select lies invisibly on top of it. */
  renderLabel: (label: SelectLabel) => ReactNode;
}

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
        value={value ?? ''}
        onKeyDown={(event) => {
          isKeyboardUsed.current = true;
          // It closes the list, not the dialog around it.
          if (event.key === 'Escape' && event.currentTarget.matches(':open')) event.stopPropagation();
        }}
        onClick={() => {
          isKeyboardUsed.current = false;
        }}
        onChange={(event) => {
          const select = event.target;
          onChange(select.value);
          // The closing list gives the focus back first.
          if (!isKeyboardUsed.current) rafBatch(() => select.blur());
        }}
      >
        {(value === null || value === undefined) && (
          <option value="" disabled>
            {placeholder}
          </option>
        )}
        {options.map((option) => (
          <option key={option.value} value={option.value}>
            {option.label}
          </option>
        ))}
      </select>
      {renderLabel({ isPlaceholder: !chosen, label: chosen ? chosen.label : placeholder })}
    </>
  );
}
