import { clamp, minBy } from 'es-toolkit';
import { type KeyboardEvent, type ReactNode, useId, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useOutSideClick } from '../../overlays/useOutSideClick';
import { Tooltip2 } from '../../tooltips/Tooltip2';
import { getPossibleHours, parseTypedTime } from './parseTypedTime';
import { getTimeOptionId, TimeList } from './TimeList';
import { findNearestOption, getTimeOptions } from './timeOptions';

const DAY = 24 * 60 * 60_000;

export interface BareTimePickerProps {
  /** The selected time. The list shows the times of the same day. */
  timestamp: number;
  /** Earlier times aren't listed, but can be typed, because the user may choose another day afterwards. */
  minTimestamp?: number | undefined;
  maxTimestamp?: number | undefined;
  /** For the end of an event, its start. "1" without "pm" then ends a morning's event in the afternoon. */
  startTimestamp?: number | undefined;
  onChange: (time: { timestamp: number }) => void;
  /**
   * Renders the field. Attach `ref` to a button, to an input or to an element that contains an input. A button takes
   * typed times, too: it shows `text` while `isTyping` is true.
   */
  renderPicker: (
    text: string,
    ref: (element: HTMLElement | null) => void,
    onChange: (text: string) => void,
    onFocus: (() => void) | undefined,
    onBlur: (() => void) | undefined,
    isTyping: boolean,
  ) => ReactNode;
  disabled?: boolean | undefined;
  align?: 'center' | 'right' | undefined;
  /** Set if `timestamp` is only a placeholder. Picking that same time then still calls `onChange`. */
  isInitialValue?: boolean | undefined;
  /** The index of the option to scroll to on opening, while `isInitialValue` is true. */
  initialItemScrollIndex?: number | undefined;
  /** Applied to the list. */
  className?: string | undefined;
}

/**
 * Returns the time at which an event ends first after its start. For a short event that can be after midnight, so "12" ends
 * an evening's event at midnight.
 */
function findFirstEnd(times: readonly number[], end: number, start: number | undefined): number | undefined {
  if (start === undefined) return undefined;
  // An end at the start is a day later.
  const getLength = (time: number) =>
    end - start < DAY / 2 ? ((time - start - 1 + DAY) % DAY) + 1 : time - start;
  return minBy(
    times.filter((time) => getLength(time) > 0),
    getLength,
  );
}

/** A time field that shows a list of times while it is focused. */
export function BareTimePicker({
  timestamp,
  minTimestamp,
  maxTimestamp,
  startTimestamp,
  onChange,
  renderPicker,
  disabled = false,
  align = 'center',
  isInitialValue = false,
  initialItemScrollIndex = 0,
  className,
}: BareTimePickerProps) {
  const { formatDateAs, locale, momentParams } = useI18n();
  const listId = useId();
  const field = useRef<HTMLElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const [typedText, setTypedText] = useState<string | null>(null);
  const [activeIndex, setActiveIndex] = useState<number | null>(null);
  const options = useMemo(
    () => (isOpen ? getTimeOptions(timestamp, minTimestamp, maxTimestamp) : []),
    [isOpen, timestamp, minTimestamp, maxTimestamp],
  );
  const initialIndex = (isInitialValue && initialItemScrollIndex) || findNearestOption(options, timestamp);

  const open = () => {
    setActiveIndex(null);
    setIsOpen(true);
  };
  /** Whether the field has been pressed since the list was last closed. */
  const isPressed = useRef(false);
  const close = () => {
    isPressed.current = false;
    setIsOpen(false);
    setTypedText(null);
  };

  // Typing opens the list, because blur is only handled while it is open. Opening also clears the highlighted
  // option, so the typed text takes precedence.
  const handleTextChange = (text: string) => {
    setTypedText(text);
    open();
  };

  const pick = (option: number) => {
    close();
    if (option !== timestamp || isInitialValue) onChange({ timestamp: option });
  };

  const applyTypedText = () => {
    close();
    const typed = typedText === null ? null : parseTypedTime(typedText, momentParams.timePicker, locale);
    if (!typed) return;
    const times = getPossibleHours(typed, momentParams.timePicker).map((hour) =>
      new Date(timestamp).setHours(hour, typed.minute(), 0, 0),
    );
    const time = Math.min(
      findFirstEnd(times, timestamp, startTimestamp) ?? times[0] ?? timestamp,
      maxTimestamp ?? Number.POSITIVE_INFINITY,
    );
    if (time !== timestamp || isInitialValue) onChange({ timestamp: time });
  };

  /** Returns what a key makes of the text on a button, which has no caret, or null if the key isn't typing. */
  const typeOnButton = ({ key, ctrlKey, altKey, metaKey }: KeyboardEvent) => {
    if (disabled || !field.current?.matches('button') || ctrlKey || altKey || metaKey) return null;
    const text = typedText ?? '';
    if (key === 'Backspace') return text.slice(0, -1);
    // Without a text, the space bar presses the button.
    return key.length === 1 && (text || key !== ' ') ? text + key : null;
  };

  const handleKeyDown = (event: KeyboardEvent) => {
    // An input method uses the same keys to choose and accept a digit.
    if (event.nativeEvent.isComposing) return;
    const textOnButton = typeOnButton(event);
    if (textOnButton !== null) {
      event.preventDefault();
      handleTextChange(textOnButton);
      return;
    }
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (step && !disabled) {
      event.preventDefault();
      if (isOpen) setActiveIndex(clamp((activeIndex ?? initialIndex - step) + step, 0, options.length - 1));
      else open();
    } else if (isOpen && event.key === 'Enter') {
      const option = activeIndex === null ? undefined : options[activeIndex];
      // Enter only submits the surrounding form if there is nothing to accept.
      if (option !== undefined || typedText !== null) event.preventDefault();
      if (option !== undefined) pick(option);
      else applyTypedText();
    } else if (isOpen && event.key === 'Escape') {
      // Keeps Escape from closing the surrounding dialog.
      event.stopPropagation();
      close();
    }
  };

  useOutSideClick(field, isOpen ? applyTypedText : undefined);

  useLayoutEffect(() => {
    const input = field.current?.matches('input, button')
      ? field.current
      : field.current?.querySelector('input');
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

  /** What is typed next replaces the time. */
  const selectTime = () => {
    const { activeElement } = document;
    const isFocused = activeElement instanceof HTMLInputElement && field.current?.contains(activeElement);
    if (isFocused) activeElement.select();
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the list closes
  useLayoutEffect(() => {
    if (!isOpen) selectTime();
  }, [isOpen]);

  /** The first press selects the time, also if Tab has opened the list. The next one places the caret. */
  const isSelectingPress = useRef(false);
  const handleClick = () => {
    // The field keeps the focus after a time is picked, so a click must be able to reopen the list.
    if (!isOpen) open();
    // After this event, the browser places the caret.
    if (isSelectingPress.current) setTimeout(selectTime);
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: handles events bubbling from the field
    <div
      style={{ display: 'contents' }}
      onKeyDown={handleKeyDown}
      onPointerDown={() => {
        isSelectingPress.current = !isPressed.current && typedText === null;
        isPressed.current = true;
      }}
      onClick={disabled ? undefined : handleClick}
    >
      {renderPicker(
        typedText ?? formatDateAs(timestamp, momentParams.timePicker),
        (element) => {
          field.current = element;
        },
        handleTextChange,
        isOpen || disabled ? undefined : open,
        isOpen ? applyTypedText : undefined,
        Boolean(typedText),
      )}
      <Tooltip2 from={field} isVisible={isOpen} position="bottom-start" offset={4} animationDelay={0}>
        <TimeList
          id={listId}
          options={options}
          selectedTimestamp={isInitialValue ? null : timestamp}
          activeIndex={activeIndex}
          initialIndex={initialIndex}
          align={align}
          className={className}
          onPick={pick}
        />
      </Tooltip2>
    </div>
  );
}
