import { type ReactNode, useEffect, useRef, useState } from 'react';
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
  const close = useStableCallback(() => {
    if (!isOpen) return;
    setIsOpen(false);
    onClose?.();
  });
  useBeforeLeave(close);
  useEffect(() => {
    if (disabled) close();
  }, [disabled, close]);
  return (
    <FieldFrame {...frame} isEmpty={isEmpty}>
      <button
        ref={button}
        type="button"
        className="FieldFrame__control"
        disabled={disabled}
        aria-label={text ? undefined : label}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        onClick={() => {
          if (isOpen) {
            close();
            return;
          }
          onOpen?.();
          setIsNeeded(true);
          setIsOpen(true);
        }}
      >
        <FieldLead {...frame} isEmpty={!text} />
        <EllipsisToolTip content={text} disabled={variant === 'pill'}>
          <span
            // An empty field can have a text, which isn't saved because it is invalid.
            className={classNames(
              'FieldFrame__value u-cut',
              isEmpty && text && 'FieldFrame__value--isInvalid',
            )}
            dir="auto"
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
          position={isTyped && variant === 'tableRow' ? 'left-start' : 'bottom-start'}
          offset={OFFSET}
          label={label}
          onClose={close}
        >
          {children(close)}
        </PickerPopover>
      )}
    </FieldFrame>
  );
}
