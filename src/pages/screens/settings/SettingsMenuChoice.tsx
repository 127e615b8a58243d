import { Check } from 'lucide-react';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import './SettingsMenuChoice.css';

interface SettingsMenuChoiceProps<Value> {
  options: readonly { value: Value; label: string }[];
  value: Value | undefined;
  onChange: (value: Value) => void;
  /** Renders radio buttons with this name. Arrow keys then select, so use it only for cheap changes. */
  radioGroup?: string;
  /** The last selection is still being applied. Further clicks are ignored. */
  isLoading?: boolean;
}

/** A list of options, of which one is selected. */
export function SettingsMenuChoice<Value extends string | number>({
  options,
  value: chosen,
  onChange,
  radioGroup,
  isLoading = false,
}: SettingsMenuChoiceProps<Value>) {
  return (
    <ul aria-busy={isLoading}>
      {options.map(({ value, label }) => {
        const isChosen = value === chosen;
        const choose = () => !isLoading && onChange(value);
        const content = (
          <>
            <span dir="auto">{label}</span>
            {isChosen && (isLoading ? <LoadingSpinnerIcon /> : <Check aria-hidden />)}
          </>
        );
        return (
          <li key={value}>
            {radioGroup ? (
              <label className="SettingsMenuChoice">
                <input type="radio" name={radioGroup} checked={isChosen} onChange={choose} />
                {content}
              </label>
            ) : (
              // The `disabled` attribute would make the button lose the focus right after a click.
              <button
                type="button"
                className="SettingsMenuChoice"
                aria-pressed={isChosen}
                aria-disabled={isLoading}
                onClick={choose}
              >
                {content}
              </button>
            )}
          </li>
        );
      })}
    </ul>
  );
}
