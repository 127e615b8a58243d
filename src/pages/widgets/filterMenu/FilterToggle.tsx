import { Switch } from '../../kit/toggles/Switch';
import { type FilterEntryProps, FilterRootOption } from './FilterRootOption';

interface FilterToggleProps extends FilterEntryProps {
  /** The switch is on when the value is "y". */
  value: string | null | undefined;
  onChange: (value: 'y' | 'n') => void;
}

export function FilterToggle({ value, onChange, ...row }: FilterToggleProps) {
  return (
    <FilterRootOption
      {...row}
      endAdornment={
        <Switch
          size="small"
          label={row.text}
          disabled={row.disabled}
          checked={value === 'y'}
          onChange={(isOn) => onChange(isOn ? 'y' : 'n')}
        />
      }
    />
  );
}
