import { clamp } from 'es-toolkit';
import moment from 'moment';
import { type KeyboardEvent, type ReactNode, useId, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useOutSideClick } from '../../overlays/useOutSideClick';
import { Tooltip2 } from '../../tooltips/Tooltip2';
import { parseTypedMoment } from '../date/parseTypedMoment';
import { getTimeOptionId, TimeList } from './TimeList';
import { findNearestOption, getTimeOptions } from './timeOptions';

/** What people type beside the pattern in which the field shows a time. */
const TYPED_PATTERNS = ['h:mm A', 'h A', 'H:mm', 'Hmm', 'H'];

export interface BareTimePickerProps {
  /** Its day is the one whose times are listed. */
  timestamp: number;
  minTimestamp?: number | undefined;
  maxTimestamp?: number | undefined;
  onChange: (time: { timestamp: number }) => void;
  /** Draws the field; `ref` belongs on an element that is, or holds, the input. */
  renderPicker: (
    text: string,
    ref: (element: HTMLElement | null) => void,
    onChange: (text: string) => void,
    onFocus: (() => void) | undefined,
    onBlur: (() => void) | undefined,
  ) => ReactNode;
  disabled?: boolean | undefined;
  align?: 'center' | 'right' | undefined;
  /** The timestamp only stands in until a time is chosen: the same time can be chosen, too. */
  isInitialValue?: boolean | undefined;
  /** The option to open the list at while the timestamp only stands in. */
  initialItemScrollIndex?: number | undefined;
  /** Of the list. */
  className?: string | undefined;
}

/** A time field whose list of times opens while it has the focus. */
export function BareTimePicker({
  timestamp,
  minTimestamp,
  maxTimestamp,
  onChange,
  renderPicker,
  disabled = false,
  align = 'center',
  isInitialValue = false,
  initialItemScrollIndex = 0,
  className,
}: BareTimePickerProps) {
  const { locale, momentParams } = useI18n();
  const listId = useId();
  const field = useRef<HTMLElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const [typedText, setTypedText] = useState<string | null>(null);
  const [activeIndex, setActiveIndex] = useState<number | null>(null);
  const options = useMemo(
    () => (isOpen ? getTimeOptions(timestamp, minTimestamp, maxTimestamp) : []),
    [isOpen, timestamp, minTimestamp, maxTimestamp],
  );
  const nearestIndex = findNearestOption(options, timestamp);

  const open = () => {
    setActiveIndex(null);
    setIsOpen(true);
  };
  const close = () => {
    setIsOpen(false);
    setTypedText(null);
  };

  // Only an open list hears that the field is left, and what is typed wins over a marked option.
  const type = (text: string) => {
    setTypedText(text);
    open();
  };

  const pick = (option: number) => {
    close();
    if (option !== timestamp || isInitialValue) onChange({ timestamp: option });
  };

  const applyTypedText = () => {
    close();
    const typed =
      typedText === null
        ? null
        : parseTypedMoment(typedText, [momentParams.timePicker, ...TYPED_PATTERNS], locale);
    if (!typed) return;
    const time = clamp(
      new Date(timestamp).setHours(typed.hour(), typed.minute(), 0, 0),
      minTimestamp ?? Number.NEGATIVE_INFINITY,
      maxTimestamp ?? Number.POSITIVE_INFINITY,
    );
    if (time !== timestamp) onChange({ timestamp: time });
  };

  const handleKeyDown = (event: KeyboardEvent) => {
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (step && !disabled) {
      event.preventDefault();
      if (isOpen) setActiveIndex(clamp((activeIndex ?? nearestIndex - step) + step, 0, options.length - 1));
      else open();
    } else if (isOpen && event.key === 'Enter') {
      const option = activeIndex === null ? undefined : options[activeIndex];
      // Without an option of the list, Enter goes on to the surrounding form.
      if (option !== undefined) event.preventDefault();
      if (option !== undefined) pick(option);
      else applyTypedText();
    } else if (isOpen && event.key === 'Escape') {
      // The dialog around the field stays open.
      event.stopPropagation();
      close();
    }
  };

  useOutSideClick(field, isOpen ? applyTypedText : undefined);

  useLayoutEffect(() => {
    const input = field.current?.matches('input') ? field.current : field.current?.querySelector('input');
    if (!input) return;
    input.role = 'combobox';
    input.ariaAutoComplete = 'none';
    input.ariaExpanded = String(isOpen);
    input.setAttribute('aria-controls', listId);
    input.setAttribute(
      'aria-activedescendant',
      isOpen && activeIndex !== null ? getTimeOptionId(listId, activeIndex) : '',
    );
  });

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it hears what happens to the field
    <div
      style={{ display: 'contents' }}
      onKeyDown={handleKeyDown}
      // After a choice the field still has the focus: a click opens the list again.
      onClick={isOpen || disabled ? undefined : open}
    >
      {renderPicker(
        typedText ?? moment(timestamp).locale(locale).format(momentParams.timePicker),
        (element) => {
          field.current = element;
        },
        type,
        isOpen || disabled ? undefined : open,
        isOpen ? applyTypedText : undefined,
      )}
      <Tooltip2 from={field} isVisible={isOpen} position="bottom-start" offset={4} animationDelay={0}>
        <TimeList
          id={listId}
          options={options}
          selectedTimestamp={isInitialValue ? null : timestamp}
          activeIndex={activeIndex}
          initialIndex={(isInitialValue && initialItemScrollIndex) || nearestIndex}
          align={align}
          className={className}
          onPick={pick}
        />
      </Tooltip2>
    </div>
  );
}
