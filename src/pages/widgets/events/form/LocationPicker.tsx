import { useI18n } from '../../../../i18n/useI18n';
import { TextField } from '../../../kit/fields/TextField';

interface LocationPickerProps {
  value: string;
  onChange: (location: string) => void;
  disabled?: boolean | undefined;
}

/** The place of an event, as free text. */
export function LocationPicker({ value, onChange, disabled = false }: LocationPickerProps) {
  const placeholder = useI18n().formatMessage('_.calendar.modalFlow.locationPlaceholder');
  return (
    <TextField
      privateInSessionReplay
      className="LocationPicker"
      aria-label={placeholder}
      placeholder={placeholder}
      autoComplete="off"
      value={value}
      disabled={disabled}
      onChange={onChange}
    />
  );
}
