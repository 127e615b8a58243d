import { Search, X } from 'lucide-react';
import { type KeyboardEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../../i18n/useI18n';
import { IconButton } from '../../../kit/buttons/IconButton';
import { classNames } from '../../../kit/utils/classNames';
import './DynamicSearchField.css';

interface DynamicSearchFieldProps {
  onChange: (text: string) => void;
  placeholder?: string | undefined;
  disabled?: boolean | undefined;
}

/** A search button that expands into a field, and collapses again when the field is left empty. */
export function DynamicSearchField({ onChange, placeholder, disabled = false }: DynamicSearchFieldProps) {
  const { formatMessage } = useI18n();
  const [isActive, setIsActive] = useState(false);
  const [text, setText] = useState('');
  const input = useRef<HTMLInputElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  const label = placeholder ?? formatMessage('_.buttons.search');

  function change(value: string) {
    setText(value);
    onChange(value);
  }

  function collapse() {
    button.current?.focus();
    setIsActive(false);
  }

  function handleButtonClick() {
    if (isActive && text === '') return collapse();
    if (text !== '') change('');
    flushSync(() => setIsActive(true));
    input.current?.focus();
  }

  function handleKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Escape' || !isActive) return;
    // Otherwise the dialog around the field would close.
    event.stopPropagation();
    if (text === '') collapse();
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only handles events bubbling from the controls
    <div
      className={classNames('DynamicSearchField', isActive && 'DynamicSearchField--active')}
      onKeyDown={handleKeyDown}
      onBlur={({ currentTarget, relatedTarget }) => {
        if (text === '' && !currentTarget.contains(relatedTarget)) setIsActive(false);
      }}
    >
      <input
        ref={input}
        type="text"
        hidden={!isActive}
        value={text}
        placeholder={label}
        aria-label={label}
        autoComplete="off"
        data-private="lipsum"
        disabled={disabled}
        onChange={({ target }) => change(target.value)}
      />
      <IconButton
        ref={button}
        aria-label={isActive ? formatMessage(text ? '_.buttons.clear' : '_.buttons.collapse2') : label}
        disabled={disabled}
        onClick={handleButtonClick}
      >
        {isActive ? <X className="u-small-icon" aria-hidden /> : <Search aria-hidden />}
      </IconButton>
    </div>
  );
}
