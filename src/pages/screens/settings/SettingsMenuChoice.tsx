import { Check } from 'lucide-react';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import './SettingsMenuChoice.css';

interface SettingsMenuChoiceProps<Value> {
  options: readonly { value: Value; label: string }[];
  value: Value | undefined;
  onChange: (value: Value) => void;
  /** Makes the rows radio buttons of that name: the arrow keys then choose, so only for what is quickly undone. */
  radioGroup?: string;
  /** The last choice is on its way, and no other can be made. */
  isLoading?: boolean;
}

/** Rows of which one is chosen. */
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
              // Disabling it would take the focus away from whoever has just pressed it.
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
