import { type ClipboardEvent, type KeyboardEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { useEndWhileHidden } from '../animation/useEndWhileHidden';
import { isEditingKey } from '../focus/watchTyping';
import { classNames } from '../utils/classNames';
import { type ChipHandle, ChipItem, type ChipProps } from './ChipItem';
import { type ChipsListAddKeyCode, isAddChipKey, splitPastedChips } from './chipAddKeys';
import './ChipsList.css';

export interface ChipsListProps {
  values: readonly string[];
  onAdd: (value: string) => void;
  onDelete: (value: string) => void;
  validateValue?: ((text: string) => boolean) | undefined;
  /** The keys that turn the typed text into a chip. Defaults to Enter. */
  addActionKeys?: readonly ChipsListAddKeyCode[] | undefined;
  addOnBlur?: boolean | undefined;
  /** Splits pasted text into values. By default it is split at the characters of the add keys. */
  splitPasted?: ((text: string) => readonly string[]) | undefined;
  /** Called with the typed text that has not become a chip yet. */
  onTextFieldUpdate?: ((text: string) => void) | undefined;
  renderChip?: ((props: ChipProps) => ReactNode) | undefined;
  placeholder?: string | undefined;
  showPlaceholderEvenWithValues?: boolean | undefined;
  showPlaceholderOnFocus?: boolean | undefined;
  inputId?: string | undefined;
  className?: string | undefined;
  disabled?: boolean | undefined;
  autoFocus?: boolean | undefined;
  size?: 'lg' | 'md' | undefined;
}

/** A text field that turns typed or pasted values into chips. */
export function ChipsList({
  values,
  onAdd,
  onDelete,
  validateValue = () => true,
  addActionKeys,
  addOnBlur = false,
  splitPasted = (pasted) => splitPastedChips(pasted, addActionKeys),
  onTextFieldUpdate,
  renderChip = (props) => <ChipItem {...props} />,
  placeholder,
  showPlaceholderEvenWithValues = false,
  showPlaceholderOnFocus = false,
  inputId,
  className,
  disabled,
  autoFocus = false,
  size = 'lg',
}: ChipsListProps) {
  const [text, setText] = useState('');
  const [invalidValue, setInvalidValue] = useState<string | null>(null);
  const [isShaking, setIsShaking] = useState(false);
  const input = useRef<HTMLInputElement>(null);
  const lastChip = useRef<ChipHandle>(null);
  const focusInput = () => input.current?.focus({ preventScroll: true });
  useEndWhileHidden(isShaking, () => setIsShaking(false));

  useEffect(() => {
    if (autoFocus) input.current?.focus({ preventScroll: true });
  }, [autoFocus]);

  const changeText = (newText: string) => {
    setText(newText);
    onTextFieldUpdate?.(newText);
  };

  const addTyped = () => {
    const value = text.trim();
    if (value === '') return;
    if (!validateValue(value)) {
      setInvalidValue(value);
      setIsShaking(true);
      return;
    }
    changeText('');
    onAdd(value);
  };

  const handleKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    if (event.metaKey || event.altKey || event.ctrlKey || event.shiftKey) return;
    if (event.key === 'Backspace' && text === '') lastChip.current?.focus();
    if (!isAddChipKey(event.keyCode, addActionKeys)) return;
    event.preventDefault();
    if (text.trim() !== '') event.stopPropagation();
    addTyped();
  };

  /** What the user types while a chip has the focus goes into the field. */
  const typeInField = ({ key, keyCode, nativeEvent }: KeyboardEvent) => {
    const isChipKey = key === 'Backspace' || isAddChipKey(keyCode, addActionKeys);
    if (!isChipKey && isEditingKey(nativeEvent)) focusInput();
  };

  const handlePaste = (event: ClipboardEvent<HTMLInputElement>) => {
    const { selectionStart, selectionEnd } = event.currentTarget;
    // Read the clipboard directly, because the input would replace line breaks with spaces.
    const pasted = event.clipboardData.getData('text');
    const wholeText = text.slice(0, selectionStart ?? 0) + pasted + text.slice(selectionEnd ?? 0);
    const valid = splitPasted(wholeText).filter(validateValue);
    if (valid.length === 0) return;
    event.preventDefault();
    changeText('');
    for (const value of valid) onAdd(value);
  };

  return (
    <ul
      className={classNames(
        'ChipsList',
        `ChipsList--size-${size}`,
        isShaking && 'ChipsList--isShaking',
        className,
      )}
      onClick={({ target, currentTarget }) => {
        if (target === currentTarget) focusInput();
      }}
      onKeyDown={typeInField}
      onAnimationEnd={({ target, currentTarget }) => {
        if (target === currentTarget) setIsShaking(false);
      }}
    >
      {values.map((value, index) => (
        <li key={value} className="ChipsList__item">
          {renderChip({
            value,
            onDelete: () => {
              onDelete(value);
              focusInput();
            },
            ref: index === values.length - 1 ? lastChip : undefined,
          })}
        </li>
      ))}
      <li className="ChipsList__item ChipsList__item--textField">
        <input
          ref={input}
          id={inputId}
          type="text"
          className={classNames(
            'ChipsList__input',
            showPlaceholderOnFocus && 'ChipsList__input--keepPlaceholderOnFocus',
          )}
          autoComplete="off"
          autoCorrect="off"
          spellCheck={false}
          disabled={disabled}
          placeholder={values.length === 0 || showPlaceholderEvenWithValues ? placeholder : undefined}
          aria-label={placeholder}
          aria-invalid={text.trim() === invalidValue || undefined}
          data-private="lipsum"
          value={text}
          onChange={(event) => changeText(event.target.value)}
          onKeyDown={handleKeyDown}
          onPaste={handlePaste}
          onBlur={addOnBlur ? addTyped : undefined}
        />
      </li>
    </ul>
  );
}
