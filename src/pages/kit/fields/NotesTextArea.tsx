import { type PointerEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { classNames } from '../utils/classNames';
import { getUrlRegex, linkifyText, nonPropagatingWrapLink } from '../utils/linkifyText';
import { DynamicTextArea, type DynamicTextAreaHandle, type DynamicTextAreaProps } from './DynamicTextArea';
import { getSelectionCaretPosition } from './getSelectionCaretPosition';
import { useBindingsFlowController } from './useBindingsFlowController';
import './NotesTextArea.css';

export interface NotesTextAreaProps
  extends Pick<DynamicTextAreaProps, 'aria-label' | 'onKeyDown' | 'onPointerDown'> {
  value: string;
  onChange?: ((text: string) => void) | undefined;
  onFocus?: (() => void) | undefined;
  onBlur?: (() => void) | undefined;
  className?: string | undefined;
  disabled?: boolean | undefined;
  maxLength?: number | undefined;
  placeholder?: string | undefined;
  /** Plain text until it is edited even without links, so that a row can be dragged by it. */
  isPlainUntilEdited?: boolean | undefined;
}

function findLink(target: EventTarget): Element | null {
  return target instanceof Element ? target.closest('a') : null;
}

/** Notes whose links can be followed until they are edited. */
export function NotesTextArea({
  value,
  onChange,
  onFocus,
  onBlur,
  className,
  disabled = false,
  maxLength,
  placeholder,
  'aria-label': label = placeholder,
  isPlainUntilEdited = false,
  ...editorProps
}: NotesTextAreaProps) {
  const notes = useBindingsFlowController(value);
  const [isEditing, setIsEditing] = useState(false);
  const textArea = useRef<DynamicTextAreaHandle>(null);
  const press = useRef<{ link: Element | null }>(null);

  const startEditing = (caret: [start: number, end: number] | null) => {
    // The text area has to exist before it can take the focus.
    flushSync(() => setIsEditing(true));
    textArea.current?.focus();
    if (caret) textArea.current?.visibleInput?.setSelectionRange(...caret);
  };

  const handlePointerUp = (event: PointerEvent<HTMLDivElement>) => {
    const link = findLink(event.target);
    const pressed = press.current;
    press.current = null;
    if (event.button !== 0 || !pressed || (link !== null && link === pressed.link)) return;
    startEditing(getSelectionCaretPosition(event.currentTarget));
  };

  if (!isEditing && (isPlainUntilEdited || getUrlRegex().test(notes.value))) {
    return (
      <div
        className={classNames(
          'NotesTextArea__preview',
          disabled && 'NotesTextArea__preview--disabled',
          className,
        )}
        dir="auto"
        data-private="lipsum"
        {...(!disabled && {
          role: 'textbox',
          'aria-multiline': true,
          'aria-label': label,
          tabIndex: 0,
          onPointerDown: (event) => {
            press.current = { link: findLink(event.target) };
          },
          onPointerUp: handlePointerUp,
          onFocus: ({ target, currentTarget }) => {
            // After a press it is the release that decides.
            if (target === currentTarget && target.matches(':focus-visible'))
              startEditing([value.length, value.length]);
          },
        })}
      >
        {linkifyText(notes.value, nonPropagatingWrapLink)}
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
      value={notes.value}
      disabled={disabled}
      maxLength={maxLength}
      placeholder={placeholder}
      aria-label={label}
      onChange={(text) => {
        notes.update(text);
        onChange?.(text);
      }}
      onFocus={() => {
        notes.lock();
        setIsEditing(true);
        onFocus?.();
      }}
      onBlur={() => {
        notes.release();
        setIsEditing(false);
        onBlur?.();
      }}
    />
  );
}
