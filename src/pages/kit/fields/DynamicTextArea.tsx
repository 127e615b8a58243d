/*
 * Renders a controlled text area that can also serve as a one-line field whose long text wraps.
 * The parent owns the text: `value` is normalized for display, and an edit is normalized in the
 * same way before it goes to `onChange`. `KeepCaret`, `keepUndoSteps` and `useAutoFocus` work on
 * the same element through one ref, which the handle for the parent uses too.
 */
import {
  type ComponentProps,
  type FocusEvent,
  type KeyboardEvent,
  type ReactNode,
  type Ref,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
} from 'react';
import { classNames } from '../utils/classNames';
import { KeepCaret } from './KeepCaret';
import { keepUndoSteps } from './keepUndoSteps';
import { useAutoFocus } from './useAutoFocus';
import './DynamicTextArea.css';

export const DynamicTextAreaTheme = {
  DEFAULT: 'DEFAULT',
  MINIMAL: 'MINIMAL',
  LIST_TITLE: 'LIST_TITLE',
  LIST_TITLE_TRANSPARENT: 'LIST_TITLE_TRANSPARENT',
  LABELS_MODAL_EDIT_NAME: 'LABELS_MODAL_EDIT_NAME',
} as const;
export type DynamicTextAreaTheme = (typeof DynamicTextAreaTheme)[keyof typeof DynamicTextAreaTheme];

/**
 * The `Record` type makes a theme without a class a type error. The transparent title builds on
 * the classes of the normal one.
 */
const THEME_CLASSES: Record<DynamicTextAreaTheme, string> = {
  DEFAULT: 'DynamicTextArea--defaultTheme',
  MINIMAL: 'DynamicTextArea--minimalTheme',
  LIST_TITLE: 'DynamicTextArea--listTitleTheme',
  LIST_TITLE_TRANSPARENT: 'DynamicTextArea--listTitleTheme DynamicTextArea--isTransparent',
  LABELS_MODAL_EDIT_NAME: 'DynamicTextArea--labelsModalEditNameTheme',
};

export interface DynamicTextAreaHandle {
  /**
   * The element itself, for what the other methods don't cover. It is null when there is no
   * mounted text area.
   */
  visibleInput: HTMLTextAreaElement | null;
  focus: () => void;
  blur: () => void;
  scrollIntoView: () => void;
}

type PassedToTextArea = Pick<
  ComponentProps<'textarea'>,
  'aria-label' | 'dir' | 'disabled' | 'maxLength' | 'onPaste' | 'placeholder' | 'readOnly' | 'tabIndex'
>;

export interface DynamicTextAreaProps extends PassedToTextArea {
  /**
   * May contain line breaks even with `isSingleLine`. They are then shown as spaces, but the
   * parent isn't told until the user edits the text.
   */
  value: string;
  /**
   * Not called if the normalized text equals what is shown. With `isSingleLine`, replacing the
   * space in "one two" with a pasted line break gives "one two" again.
   */
  onChange?: ((text: string) => void) | undefined;
  onFocus?: (() => void) | undefined;
  onBlur?: ((event: FocusEvent<HTMLTextAreaElement>) => void) | undefined;
  onClick?: (() => void) | undefined;
  /** Replaces the default key handler, which submits the form on Enter. */
  onKeyDown?: ((event: KeyboardEvent<HTMLTextAreaElement>) => void) | undefined;
  /** Attached to the root element, so it also fires for the area around the text. */
  onPointerDown?: ComponentProps<'div'>['onPointerDown'];
  /**
   * Has no effect while the field is disabled.
   */
  autoFocus?: boolean | undefined;
  /** Enter submits the form. Pasted line breaks are kept. */
  disallowEnter?: boolean | undefined;
  /** Enter submits the form, and pasted line breaks become spaces. */
  isSingleLine?: boolean | undefined;
  textAreaId?: string | undefined;
  textAreaName?: string | undefined;
  icon?: ReactNode;
  theme?: DynamicTextAreaTheme | undefined;
  /**
   * Only adds a class. The direction of the text itself is set with `dir`.
   */
  rtl?: boolean | undefined;
  /**
   * Goes to the root element, while `inputClassName` goes to the text area.
   */
  className?: string | undefined;
  inputClassName?: string | undefined;
  ref?: Ref<DynamicTextAreaHandle> | undefined;
}

/**
 * A whole run of line breaks becomes one space, so "a\r\n\r\nb" turns into "a b".
 */
function toSingleLine(text: string): string {
  return text.replace(/[\r\n]+/g, ' ');
}

/**
 * Clicking the button, rather than submitting the form directly, means that a disabled button also
 * blocks Enter. Only a button with an explicit `type="submit"` is found. Outside a form, nothing
 * happens.
 */
function submitFormOf(textArea: HTMLTextAreaElement): void {
  textArea.form?.querySelector<HTMLElement>('[type="submit"]')?.click();
}

/** A text area whose height follows its content. */
export function DynamicTextArea({
  value,
  onChange,
  onFocus,
  onBlur,
  onClick,
  onKeyDown,
  onPointerDown,
  autoFocus = false,
  disallowEnter = false,
  isSingleLine = false,
  textAreaId,
  textAreaName,
  icon,
  theme = DynamicTextAreaTheme.DEFAULT,
  rtl = false,
  className,
  inputClassName,
  ref,
  ...textAreaProps
}: DynamicTextAreaProps) {
  const textAreaRef = useRef<HTMLTextAreaElement>(null);
  // Once is enough, because the same element stays for the life of the component. The arrow
  // function passes the result of `keepUndoSteps` to React as the cleanup.
  useLayoutEffect(() => keepUndoSteps(textAreaRef.current), []);
  useAutoFocus(textAreaRef, autoFocus && !textAreaProps.disabled);

  // Without a dependency list, the handle is rebuilt after every render, so a parent shouldn't
  // hold on to an old one.
  useImperativeHandle(ref, () => ({
    visibleInput: textAreaRef.current,
    focus: () => textAreaRef.current?.focus(),
    blur: () => textAreaRef.current?.blur(),
    scrollIntoView: () => textAreaRef.current?.scrollIntoView({ behavior: 'smooth' }),
  }));

  const normalize = isSingleLine ? toSingleLine : (text: string) => text;
  const shownText = normalize(value);

  // Is not used if the parent passes `onKeyDown`, which must then deal with Enter itself, even
  // with `disallowEnter` or `isSingleLine`.
  const submitOnEnter = (event: KeyboardEvent<HTMLTextAreaElement>) => {
    if (event.key !== 'Enter' || !(disallowEnter || isSingleLine)) return;
    event.preventDefault();
    event.stopPropagation();
    // The key is already swallowed here, so these cases add no line break either. During
    // composition, Enter only confirms the input method's suggestion and must not submit.
    if (event.metaKey || event.ctrlKey || event.nativeEvent.isComposing) return;
    submitFormOf(event.currentTarget);
  };

  return (
    <div
      className={classNames(
        'DynamicTextArea',
        THEME_CLASSES[theme],
        rtl && 'DynamicTextArea--rtl',
        className,
      )}
      onPointerDown={onPointerDown}
    >
      {icon}
      <KeepCaret field={textAreaRef} text={shownText} />
      <textarea
        {...textAreaProps}
        ref={textAreaRef}
        id={textAreaId}
        name={textAreaName}
        className={classNames('DynamicTextArea__input', inputClassName)}
        rows={1}
        value={shownText}
        data-private="lipsum"
        onChange={(event) => {
          const text = normalize(event.target.value);
          if (text !== shownText) onChange?.(text);
        }}
        onFocus={onFocus && (() => onFocus())}
        onBlur={onBlur}
        onClick={onClick && (() => onClick())}
        onKeyDown={onKeyDown ?? submitOnEnter}
      />
    </div>
  );
}
