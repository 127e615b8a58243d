import { type KeyboardEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { isPasteKey } from '../../../kit/focus/fieldFrame';
import { listTabStops } from '../../../kit/focus/tabStops';
import { isEditingKey } from '../../../kit/focus/watchTyping';
import { useBeforeLeave } from '../../../kit/hooks/useBeforeLeave';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { PickerPopover } from '../../../kit/tooltips/PickerPopover';
import { classNames } from '../../../kit/utils/classNames';
import { EllipsisToolTip } from './EllipsisToolTip';
import { FieldFrame, type FieldFrameProps, FieldLead } from './FieldFrame';

const OFFSET = 8;

interface PopoverFieldProps extends Omit<FieldFrameProps, 'children' | 'isEmpty'> {
  /** The value as text. An empty pill shows the field's name instead. */
  text: string;
  /** Defaults to whether there is no text. */
  isEmpty?: boolean | undefined;
  /** The text's direction. By default it depends on the text. */
  dir?: 'ltr' | undefined;
  /** Shown after the text, outside the button that opens the popover. */
  accessory?: ReactNode;
  /** Whether the user types the value, and so closes the popover by clicking elsewhere. */
  isTyped?: boolean | undefined;
  onOpen?: (() => void) | undefined;
  /** Called when the popover closes, and also if it is open when the field is disabled or the page closes. */
  onClose?: (() => void) | undefined;
  /** Renders the content of the popover. */
  children: (close: () => void) => ReactNode;
}

/** The frame of an editor that opens a popover. */
export function PopoverField({
  text,
  isEmpty = !text,
  dir,
  accessory,
  isTyped = false,
  onOpen,
  onClose,
  children,
  ...frame
}: PopoverFieldProps) {
  const { label, disabled = false, variant = 'pill' } = frame;
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  // A table has many fields and most are never opened, so the popover is only mounted on first use.
  const [isNeeded, setIsNeeded] = useState(false);
  const hasTyped = useRef(false);
  const close = useStableCallback(() => {
    if (!isOpen) return;
    setIsOpen(false);
    onClose?.();
  });
  useBeforeLeave(close);
  const open = () => {
    onOpen?.();
    hasTyped.current = false;
    setIsNeeded(true);
    setIsOpen(true);
  };
  useEffect(() => {
    if (disabled) close();
  }, [disabled, close]);

  // An empty field can have a text, which isn't saved because it is invalid.
  const isInvalid = isEmpty && !!text;
  const isTypedCell = isTyped && variant === 'tableRow';
  /** Opens the popover with what the user types on the cell in place of the value. */
  const typeOver = (event: KeyboardEvent) => {
    const { key } = event;
    const isPasting = isPasteKey(event);
    if (key === ' ' || !(isEditingKey(event.nativeEvent) || isPasting)) return;
    flushSync(open);
    const { activeElement: input } = document;
    if (!(input instanceof HTMLInputElement)) return;
    input.select();
    if (key.length > 1 || isPasting) return;
    // A field that takes the focus ignores the key that has shown it.
    event.preventDefault();
    document.execCommand('insertText', false, key);
  };
  /** After typing, Tab leads to the next cell, and not to the other controls of the popover. */
  const leaveWithTab = (event: KeyboardEvent) => {
    const { key, shiftKey, altKey, ctrlKey, metaKey, target, currentTarget } = event;
    // Further popups can be open from this one.
    const isOwn = currentTarget.contains(target as Node);
    if (key !== 'Tab' || altKey || ctrlKey || metaKey || !isOwn || !hasTyped.current) return;
    event.stopPropagation();
    flushSync(close);
    const cell = button.current?.parentElement;
    const edge = cell && listTabStops(cell).at(shiftKey ? 0 : -1);
    edge?.focus();
    // The table or, if it doesn't handle the key, the browser goes on from there. If a filter has hidden the row because of
    // its new value, the table has already moved the focus.
    if (!edge?.dispatchEvent(new globalThis.KeyboardEvent('keydown', event.nativeEvent)))
      event.preventDefault();
  };
  return (
    <FieldFrame {...frame} isEmpty={isEmpty} isInvalid={isInvalid}>
      <button
        ref={button}
        type="button"
        className="FieldFrame__control"
        disabled={disabled}
        aria-label={text ? undefined : label}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        onClick={isOpen ? close : open}
        onKeyDown={isTypedCell && !isOpen ? typeOver : undefined}
      >
        <FieldLead {...frame} isEmpty={!text} />
        <EllipsisToolTip content={text} disabled={variant === 'pill'}>
          <span
            className={classNames('FieldFrame__value u-cut', isInvalid && 'FieldFrame__value--isInvalid')}
            dir={dir ?? 'auto'}
            data-private="lipsum"
          >
            {text || (variant === 'pill' && label)}
          </span>
        </EllipsisToolTip>
      </button>
      {accessory}
      {isNeeded && (
        <PickerPopover
          from={button}
          isVisible={isOpen}
          // Below or above, it would cover the cell where the user clicks to type the column's next value.
          position={isTypedCell ? 'left-start' : 'bottom-start'}
          offset={OFFSET}
          label={label}
          onClose={close}
        >
          {/* biome-ignore lint/a11y/noStaticElementInteractions: only handles events bubbling from the inputs */}
          <div
            onInput={({ target, currentTarget }) => {
              if (currentTarget.contains(target as Node)) hasTyped.current = true;
            }}
            onKeyDown={isTypedCell ? leaveWithTab : undefined}
          >
            {children(close)}
          </div>
        </PickerPopover>
      )}
    </FieldFrame>
  );
}
