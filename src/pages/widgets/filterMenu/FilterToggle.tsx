/*
 * Puts a switch at the end of a filter row and wraps both in a label. The row itself has no click
 * handler when it holds an adornment, so the label is what makes a click on the text flip the
 * switch.
 */
import { useId } from 'react';
import { Switch } from '../../kit/toggles/Switch';
import { type FilterEntryProps, FilterRootOption } from './FilterRootOption';
import './FilterToggle.css';

interface FilterToggleProps extends FilterEntryProps {
  /** The switch is on when the value is "y". */
  value: string | null | undefined;
  onChange: (value: 'y' | 'n') => void;
}

/**
 * Null and undefined show as off, as does "n".
 */
export function FilterToggle({ value, onChange, ...row }: FilterToggleProps) {
  const id = useId();
  return (
    <label className="FilterToggle" htmlFor={id}>
      <FilterRootOption
        {...row}
        endAdornment={
          <Switch
            id={id}
            size="small"
            label={row.text}
            disabled={row.disabled}
            checked={value === 'y'}
            onChange={(isOn) => onChange(isOn ? 'y' : 'n')}
          />
        }
      />
    </label>
  );
}
