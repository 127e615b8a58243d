import { type ComponentProps, type KeyboardEvent, type ReactNode, useRef } from 'react';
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
  /** Takes the focus after a choice with the mouse. By default, nothing has it then. */
  focusAfterChoice?: (() => void) | undefined;
}

/** Keys pressed within this time of each other search for one text. */
const SEARCH_TIMEOUT = 1000;

/** The base of `Select` and `SelectWithUnderline`. Use it directly only for a differently styled control. */
export function BareSelect({
  placeholder,
  options,
  value,
  onChange,
  renderLabel,
  focusAfterChoice,
  className,
  ...selectProps
}: BareSelectProps) {
  const isKeyboardUsed = useRef(false);
  const search = useRef({ text: '', time: 0 });
  const chosen = options.find((option) => option.value === value);

  /** The browser finds an option by its first word only: a space would choose "United States" for "United K". */
  const searchWithSpaces = (event: KeyboardEvent<HTMLSelectElement>) => {
    if (event.key.length !== 1 || event.ctrlKey || event.metaKey) return;
    const isContinued = event.timeStamp - search.current.time < SEARCH_TIMEOUT;
    const text = (isContinued ? search.current.text : '') + event.key.toLocaleLowerCase();
    search.current = { text, time: event.timeStamp };
    if (!text.trimStart().includes(' ')) return;
    event.preventDefault();
    [...event.currentTarget.options]
      .find((option) => option.text.toLocaleLowerCase().startsWith(text))
      ?.focus();
  };

  return (
    <>
      <select
        {...selectProps}
        className={classNames('BareSelect', className)}
        value={chosen?.value ?? ''}
        onKeyDown={(event) => {
          isKeyboardUsed.current = true;
          if (!event.currentTarget.matches(':open')) return;
          // Escape should close the option list but not the surrounding dialog.
          if (event.key === 'Escape') event.stopPropagation();
          searchWithSpaces(event);
        }}
        onClick={() => {
          isKeyboardUsed.current = false;
        }}
        onChange={(event) => {
          const select = event.target;
          onChange(select.value);
          // Wait a frame, because the option list returns the focus to the select as it closes.
          if (!isKeyboardUsed.current) rafBatch(focusAfterChoice ?? (() => select.blur()));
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
