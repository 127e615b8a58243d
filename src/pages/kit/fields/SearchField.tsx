/*
 * Renders a search input with an icon before it and at most one control after it. The parent owns
 * the text: typing and clearing only report through `onChange`, and nothing changes until a new
 * `value` comes back. `SearchField` handles the focus and Enter, and hands its props on to
 * `SearchFieldEnd`, which picks the control. Both read the same action props, so that Enter works
 * under the same conditions as the action button.
 */
import { Search, X } from 'lucide-react';
import { type ComponentProps, type KeyboardEvent, type ReactNode, useEffect, useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { BareButton } from '../buttons/BareButton';
import { ButtonInlineText } from '../buttons/ButtonInlineText';
import { LoadingSpinnerIcon } from '../placeholders/LoadingSpinnerIcon';
import { SideSpinner } from '../placeholders/SideSpinner';
import { classNames } from '../utils/classNames';
import './SearchField.css';

export interface SearchFieldProps
  extends Pick<ComponentProps<'input'>, 'className' | 'disabled' | 'placeholder' | 'readOnly' | 'tabIndex'> {
  value: string;
  onChange: (text: string) => void;
  /** Focuses the field whenever this prop becomes true. */
  autoFocus?: boolean | undefined;
  onFocus?: (() => void) | undefined;
  theme?: 'default' | 'fat' | 'fat-light' | undefined;
  loading?: boolean | undefined;
  /** A custom icon for the clear button, or false to hide the button. */
  clearIcon?: ReactNode;
  /**
   * Only undefined gives the default icon, so null leaves the icon out.
   */
  searchIcon?: ReactNode;
  /** If set, a button with this text is shown at the end of the field. Enter in the field clicks it. */
  inlineActionButtonText?: ReactNode;
  /**
   * Shows a spinner at the action button, disables it and makes Enter skip the action.
   */
  inlineActionButtonLoading?: boolean | undefined;
  inlineActionButtonDisabled?: boolean | undefined;
  onInlineActionButtonTextClick?: (() => void) | undefined;
}

export function SearchField(props: SearchFieldProps) {
  const {
    value,
    onChange,
    autoFocus = false,
    onFocus,
    theme = 'default',
    searchIcon = <Search className="u-small-icon" />,
    className,
    disabled,
    placeholder,
    readOnly,
    tabIndex,
    inlineActionButtonText,
    inlineActionButtonLoading = false,
    inlineActionButtonDisabled = false,
    onInlineActionButtonTextClick,
  } = props;
  const inputRef = useRef<HTMLInputElement>(null);

  useEffect(() => {
    // Focusing would otherwise scroll the field into view and move the content around it.
    if (autoFocus) inputRef.current?.focus({ preventScroll: true });
  }, [autoFocus]);

  const handleKeyDown = (event: KeyboardEvent) => {
    // While an input method is composing, Enter confirms the composition and must not run the
    // action.
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
    // Without a usable action, the event stays unprevented, so an ancestor such as `SearchedList`
    // can still act on it.
    if (!inlineActionButtonText || inlineActionButtonLoading || inlineActionButtonDisabled) return;
    event.preventDefault();
    // While Enter is held down, its repeated events are prevented as well, but the action runs
    // only once.
    if (!event.repeat) onInlineActionButtonTextClick?.();
  };

  return (
    <div
      className={classNames(
        'SearchField',
        theme !== 'default' && 'SearchField--themeFat',
        theme === 'fat-light' && 'SearchField--themeFatLight',
        className,
      )}
    >
      {searchIcon}
      <input
        ref={inputRef}
        type="text"
        className="SearchField__input"
        value={value}
        disabled={disabled}
        readOnly={readOnly}
        placeholder={placeholder}
        aria-label={placeholder}
        tabIndex={tabIndex}
        autoComplete="off"
        data-private="lipsum"
        onChange={(event) => onChange(event.target.value)}
        onFocus={onFocus && (() => onFocus())}
        onKeyDown={handleKeyDown}
      />
      <SearchFieldEnd
        {...props}
        onClear={() => {
          // The clear button disappears once the text is empty, and the focus would be lost with
          // it, so the field takes the focus first.
          inputRef.current?.focus();
          onChange('');
        }}
      />
    </div>
  );
}

/** Renders the action button, the spinner or the clear button, in that order of priority. */
function SearchFieldEnd({
  value,
  loading = false,
  clearIcon = true,
  inlineActionButtonText,
  inlineActionButtonLoading = false,
  inlineActionButtonDisabled = false,
  onInlineActionButtonTextClick,
  onClear,
}: SearchFieldProps & { onClear: () => void }) {
  const { formatMessage } = useI18n();
  if (inlineActionButtonText) {
    return (
      <ButtonInlineText
        theme="action"
        disabled={inlineActionButtonLoading || inlineActionButtonDisabled}
        onClick={onInlineActionButtonTextClick}
      >
        <SideSpinner isVisible={inlineActionButtonLoading}>{inlineActionButtonText}</SideSpinner>
      </ButtonInlineText>
    );
  }
  if (loading) return <LoadingSpinnerIcon />;
  // Only false hides the button of a filled field. With null, the button would be rendered without
  // an icon.
  if (value === '' || clearIcon === false) return null;
  return (
    <BareButton
      className="SearchField__clear"
      aria-label={formatMessage('_.buttons.clear')}
      onClickOptions={{ stopPropagation: true }}
      onClick={onClear}
    >
      {clearIcon === true ? <X className="u-small-icon" /> : clearIcon}
    </BareButton>
  );
}
