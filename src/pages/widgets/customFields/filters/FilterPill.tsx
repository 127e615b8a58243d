/*
 * Renders the frame that the filters of all field types share: a button with the icon, name and
 * condition, a button that removes the pill, and the popover. The pill owns only the open state.
 * The condition belongs to the wrapping filter, which passes in its text and color and renders the
 * editor as a function that receives `close`. A filter that edits a draft loads it in `onOpen` and
 * saves it in `onPopoverClose`.
 */
import { X } from 'lucide-react';
import { type CSSProperties, type ReactNode, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { IconButton } from '../../../kit/buttons/IconButton';
import { PickerPopover } from '../../../kit/tooltips/PickerPopover';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { classNames } from '../../../kit/utils/classNames';
import { FIELD_TYPE_ICONS } from '../fieldTypeIcons';
import './FilterPill.css';

const OFFSET = 6;

/** The props of the pill of every field type. */
export interface FieldFilterProps {
  customField: CustomFieldRecord;
  /** Shown in a view of several boards, whose fields can have the same name. */
  boardName?: string | undefined;
  /** Removes the pill. */
  onClose: () => void;
}

interface FilterPillProps extends FieldFilterProps {
  /** Describes the condition. */
  text?: ReactNode;
  /**
   * Describes the condition, not the popover. It is separate from `text`, because an operator that
   * still lacks its value has a text but doesn't filter.
   */
  isActive: boolean;
  /** Tints the pill. */
  color?: string | undefined;
  /**
   * Called just before the popover opens, but not when a click on the pill closes it.
   */
  onOpen?: (() => void) | undefined;
  /** Called when the popover closes. */
  onPopoverClose?: (() => void) | undefined;
  /** Renders the popover's content. */
  children: (close: () => void) => ReactNode;
}

/** Shows a field's filter. A click opens the popover in which the condition is edited. */
export function FilterPill({
  customField: { name: fieldName, type },
  boardName,
  text,
  isActive,
  color,
  onOpen,
  onPopoverClose,
  onClose,
  children,
}: FilterPillProps) {
  const { formatMessage } = useI18n();
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const close = () => {
    // Without this check, closing a closed pill would call `onPopoverClose` again, and
    // `OperatorFilter` would write its draft once more.
    if (!isOpen) return;
    setIsOpen(false);
    onPopoverClose?.();
  };
  // A field "Status" of the board "Roadmap" reads "Status (Roadmap)". This name also labels the
  // popover and the remove button.
  const name = boardName ? `${fieldName} (${boardName})` : fieldName;
  const Icon = FIELD_TYPE_ICONS[type];
  const removeText = formatMessage('_.buttons.remove');
  return (
    <div
      className={classNames('FilterPill', isActive && 'FilterPill--active', color && 'FilterPill--tinted')}
      style={color ? ({ '--label': color } as CSSProperties) : undefined}
    >
      <button
        ref={button}
        type="button"
        className="FilterPill__button"
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        onClick={() => {
          // Goes through `close` rather than just resetting the state, so that a click on the pill
          // saves a draft like any other way of closing.
          if (isOpen) return close();
          // React batches state set here with the line below, so the popover's first render
          // already shows the refreshed draft.
          onOpen?.();
          setIsOpen(true);
        }}
      >
        <Icon className="u-small-icon" aria-hidden />
        <span className="u-cut" dir="auto" data-private="lipsum">
          {text ? (
            <>
              <b>{name}:</b> {text}
            </>
          ) : (
            name
          )}
        </span>
      </button>
      <TooltipSmallInfo text={removeText} position="bottom">
        <IconButton size="small" aria-label={`${removeText}: ${name}`} onClick={onClose}>
          <X className="u-small-icon" aria-hidden />
        </IconButton>
      </TooltipSmallInfo>
      <PickerPopover from={button} isVisible={isOpen} offset={OFFSET} label={name} onClose={close}>
        {children(close)}
      </PickerPopover>
    </div>
  );
}
