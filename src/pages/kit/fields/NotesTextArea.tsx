import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { classNames } from '../utils/classNames';
import { getUrlRegex, linkifyText, nonPropagatingWrapLink } from '../utils/linkifyText';
import { DynamicTextArea, type DynamicTextAreaHandle, type DynamicTextAreaProps } from './DynamicTextArea';
import { getSelectionCaretPosition } from './getSelectionCaretPosition';
import './NotesTextArea.css';

export interface NotesTextAreaProps
  extends Pick<DynamicTextAreaProps, 'aria-label' | 'onKeyDown' | 'onPointerDown'> {
  value: string;
  onChange?: ((text: string) => void) | undefined;
  onFocus?: (() => void) | undefined;
  onBlur?: (() => void) | undefined;
  className?: string | undefined;
  disabled?: boolean | undefined;
  /** Shows only the text. Unlike `disabled`, it doesn't dim it. */
  readOnly?: boolean | undefined;
  maxLength?: number | undefined;
  placeholder?: string | undefined;
  /**
   * Renders plain text until editing starts, even without links, so that a row can be dragged by its text.
   */
  isPlainUntilEdited?: boolean | undefined;
}

/** A notes field whose links are clickable while it is not being edited. Use it with `useDeferUpdate`. */
export function NotesTextArea({
  value,
  onChange,
  onFocus,
  onBlur,
  className,
  disabled = false,
  readOnly = false,
  maxLength,
  placeholder,
  'aria-label': label = placeholder,
  isPlainUntilEdited = false,
  ...editorProps
}: NotesTextAreaProps) {
  const [isEditing, setIsEditing] = useState(false);
  // The text area is removed without a blur event.
  if (readOnly && isEditing) setIsEditing(false);
  const textArea = useRef<DynamicTextAreaHandle>(null);

  const startEditing = (caret: [start: number, end: number] | null) => {
    // The text area must be rendered before it can be focused.
    flushSync(() => setIsEditing(true));
    textArea.current?.focus();
    if (caret) textArea.current?.visibleInput?.setSelectionRange(...caret);
  };

  if (readOnly || (!isEditing && (isPlainUntilEdited || getUrlRegex().test(value)))) {
    return (
      <div
        className={classNames(
          'NotesTextArea__preview',
          disabled && 'NotesTextArea__preview--disabled',
          className,
        )}
        dir="auto"
        data-private="lipsum"
        {...(!disabled &&
          !readOnly && {
            role: 'textbox',
            'aria-multiline': true,
            'aria-label': label,
            tabIndex: 0,
            // Links keep their clicks to themselves, and the release after a drag is no click.
            onClick: ({ currentTarget }) => startEditing(getSelectionCaretPosition(currentTarget)),
            onFocus: ({ target, currentTarget }) => {
              // For focus that comes from the pointer, the click decides whether to start editing.
              if (target === currentTarget && target.matches(':focus-visible'))
                startEditing([value.length, value.length]);
            },
          })}
      >
        {linkifyText(value, nonPropagatingWrapLink)}
      </div>
    );
  }

  return (
    <DynamicTextArea
      {...editorProps}
      ref={textArea}
      className={classNames('NotesTextArea', className)}
      theme="MINIMAL"
      dir="auto"
      value={value}
      disabled={disabled}
      maxLength={maxLength}
      placeholder={placeholder}
      aria-label={label}
      onChange={(text) => onChange?.(text)}
      onFocus={() => {
        setIsEditing(true);
        onFocus?.();
      }}
      onBlur={() => {
        setIsEditing(false);
        onBlur?.();
      }}
    />
  );
}
