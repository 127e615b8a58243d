import type { ChangeEvent, KeyboardEvent, Ref } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { SECTION_NAME_MAX_LENGTH } from '../../../../model/config/limits';
import './SectionTitle.css';

interface SectionTitleProps {
  ref?: Ref<HTMLInputElement> | undefined;
  value: string;
  setValue: (value: string) => void;
  autoFocus?: boolean | undefined;
  /** Called for Enter and Escape, which leave the text as it is. */
  onDone: (key: 'Enter' | 'Escape') => void;
  onBlur?: (() => void) | undefined;
}

/** The field for a section's name. It capitalises the first letter. */
export function SectionTitle({ ref, value, setValue, autoFocus, onDone, onBlur }: SectionTitleProps) {
  const { formatMessage } = useI18n();

  const handleChange = ({ target, nativeEvent }: ChangeEvent<HTMLInputElement>) => {
    const [first = ''] = target.value;
    const capital = first.toUpperCase();
    // Changing the text would end a composition. Replacing only one letter keeps the caret in place.
    if (capital !== first && capital.length === first.length && !(nativeEvent as InputEvent).isComposing) {
      const { selectionStart, selectionEnd } = target;
      target.setRangeText(capital, 0, first.length);
      target.setSelectionRange(selectionStart, selectionEnd);
    }
    setValue(target.value);
  };
  const handleKeyDown = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing || (event.key !== 'Enter' && event.key !== 'Escape')) return;
    // Otherwise the key would also press the button that receives the focus.
    event.preventDefault();
    event.stopPropagation();
    onDone(event.key);
  };

  return (
    <input
      ref={ref}
      className="SectionTitle"
      dir="auto"
      data-private="lipsum"
      aria-label={formatMessage('_.sections.sectionName')}
      placeholder={formatMessage('SectionTitle.placeholder')}
      maxLength={SECTION_NAME_MAX_LENGTH}
      // biome-ignore lint/a11y/noAutofocus: set when the user has asked to add a section.
      autoFocus={autoFocus}
      value={value}
      onChange={handleChange}
      onKeyDown={handleKeyDown}
      onBlur={onBlur}
    />
  );
}
