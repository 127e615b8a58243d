/*
 * Renders a single-line input inside a box that can also hold elements before and after it, with
 * one message below. The input is reached through `inputRef`, which the focus and selection hooks,
 * the box's mouse handler and the handle given to the parent all share. The text isn't stored
 * here: `value` or `defaultValue` goes straight to the input, and changes go out through
 * `onChange`.
 */
import {
  type ComponentProps,
  type ReactNode,
  type Ref,
  useId,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
} from 'react';
import { classNames } from '../utils/classNames';
import { useAutoFocus } from './useAutoFocus';
import { useSelectOnClick } from './useSelectOnClick';
import './TextField.css';

export type TextFieldTheme = 'default' | 'crowded' | 'headerSearch' | 'login' | 'flat' | 'flatBig';

export interface TextFieldHandle {
  focus: () => void;
  select: () => void;
  /** The field's root element, which also contains `startElement` and `endElement`. */
  element: HTMLElement | null;
  inputRef: { readonly current: HTMLInputElement | null };
}

type PassedToInput = Pick<
  ComponentProps<'input'>,
  | 'aria-activedescendant'
  | 'aria-controls'
  | 'aria-expanded'
  | 'aria-label'
  | 'aria-labelledby'
  | 'autoComplete'
  | 'defaultValue'
  | 'dir'
  | 'id'
  | 'inputMode'
  | 'maxLength'
  | 'minLength'
  | 'name'
  | 'onKeyDown'
  | 'onPaste'
  | 'placeholder'
  | 'readOnly'
  | 'role'
  | 'tabIndex'
  | 'type'
  | 'value'
>;

export interface TextFieldProps extends PassedToInput {
  /**
   * Gets the text and the input's `name`, which is an empty string if no `name` was passed, so one
   * handler can serve several fields.
   */
  onChange?: ((text: string, name: string) => void) | undefined;
  onFocus?: (() => void) | undefined;
  onBlur?: (() => void) | undefined;
  /** "select" also selects the text, so that typing replaces it. Use it for numbers. */
  autoFocus?: boolean | 'select' | undefined;
  disabled?: boolean | undefined;
  hidden?: boolean | undefined;
  theme?: TextFieldTheme | undefined;
  mode?: 'default' | 'error' | undefined;
  errorText?: ReactNode;
  /** Shown below the field, unless there is an error to show. */
  hintText?: ReactNode;
  textAlign?: 'start' | 'center' | 'end' | undefined;
  startElement?: ReactNode;
  endElement?: ReactNode;
  children?: ReactNode;
  /** Keeps the text out of session recordings. */
  privateInSessionReplay?: boolean | undefined;
  className?: string | undefined;
  ref?: Ref<TextFieldHandle> | undefined;
}

export function TextField({
  onChange,
  onFocus,
  onBlur,
  autoFocus = false,
  disabled = false,
  hidden,
  theme = 'default',
  mode = 'default',
  errorText,
  hintText,
  textAlign = 'start',
  startElement,
  endElement,
  children,
  privateInSessionReplay = false,
  className,
  ref,
  ...inputProps
}: TextFieldProps) {
  const rootRef = useRef<HTMLDivElement>(null);
  const inputRef = useRef<HTMLInputElement>(null);
  const messageId = useId();
  const hasError = mode === 'error';
  // Error mode without an `errorText` still marks the input as invalid, but the hint stays
  // visible, since there is no text to replace it.
  const isErrorShown = hasError && Boolean(errorText);
  useAutoFocus(inputRef, !!autoFocus && !disabled);
  const selectsText = autoFocus === 'select';
  // Depends only on `selectsText`, so it doesn't run after each keystroke, which would select the
  // text again while the user types.
  useLayoutEffect(() => {
    if (selectsText) inputRef.current?.select();
  }, [selectsText]);
  const isNumber = inputProps.inputMode === 'decimal' || inputProps.inputMode === 'numeric';
  useSelectOnClick(inputRef, isNumber);

  // Without a dependency list the handle is rebuilt whenever the field renders, so `element`
  // follows the current root. `focus` and `select` read the ref when they are called, and do
  // nothing once the input is gone.
  useImperativeHandle(ref, () => ({
    focus: () => inputRef.current?.focus(),
    select: () => inputRef.current?.select(),
    element: rootRef.current,
    inputRef,
  }));

  return (
    <div
      ref={rootRef}
      className={classNames(
        'TextField',
        `TextField--${theme}Theme`,
        hasError && 'TextField--isWrong',
        disabled && 'TextField--isDisabled',
        className,
      )}
      hidden={hidden}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: only forwards focus to the input */}
      <div
        className="TextField__box"
        onMouseDown={(event) => {
          // Presses on the input, the icon or other content keep their normal behaviour, such as
          // placing the caret. Only the bare area of the box goes on.
          if (event.target !== event.currentTarget) return;
          // Without this, the browser's default for the press would take the focus away from the
          // input right after `focus()`.
          event.preventDefault();
          inputRef.current?.focus();
          if (isNumber) inputRef.current?.select();
        }}
      >
        {startElement}
        {children}
        <input
          type="text"
          {...inputProps}
          ref={inputRef}
          className={classNames('TextField__input', `TextField__input--${textAlign}`)}
          disabled={disabled}
          aria-invalid={hasError || undefined}
          aria-describedby={isErrorShown || hintText ? messageId : undefined}
          data-private={privateInSessionReplay ? 'lipsum' : undefined}
          onChange={onChange && ((event) => onChange(event.target.value, event.target.name))}
          onFocus={onFocus && (() => onFocus())}
          onBlur={onBlur && (() => onBlur())}
        />
        {endElement}
      </div>
      {!isErrorShown && hintText && (
        <p id={messageId} className="TextField__hint">
          {hintText}
        </p>
      )}
      {isErrorShown && (
        <p id={messageId} className="TextField__error" role="alert">
          {errorText}
        </p>
      )}
    </div>
  );
}
