import { useLayoutEffect, useRef } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { classNames } from '../../utils/classNames';
import { preventDefault } from '../../utils/preventDefault';
import './TimeList.css';

const VISIBLE_ROWS = 7;

interface TimeListProps {
  id: string;
  options: readonly number[];
  selectedTimestamp: number | null;
  /** The index of the option highlighted with the arrow keys. */
  activeIndex: number | null;
  /** The index of the option to centre when the list opens. */
  initialIndex: number;
  align: 'center' | 'right';
  className?: string | undefined;
  onPick: (timestamp: number) => void;
}

export function getTimeOptionId(listId: string, index: number): string {
  return `${listId}-${index}`;
}

export function TimeList({
  id,
  options,
  selectedTimestamp,
  activeIndex,
  initialIndex,
  align,
  className,
  onPick,
}: TimeListProps) {
  const { formatDateAs, momentParams } = useI18n();
  const list = useRef<HTMLDivElement>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: scroll only when the list opens
  useLayoutEffect(() => {
    const row = list.current?.children[initialIndex];
    if (!list.current || !(row instanceof HTMLElement)) return;
    list.current.scrollTop = row.offsetTop - Math.floor(VISIBLE_ROWS / 2) * row.offsetHeight;
  }, []);

  useLayoutEffect(() => {
    if (activeIndex !== null) list.current?.children[activeIndex]?.scrollIntoView({ block: 'nearest' });
  }, [activeIndex]);

  return (
    <div
      ref={list}
      id={id}
      className={classNames('TimeList', align === 'right' && 'TimeList--alignRight', className)}
      role="listbox"
      // Keep the focus in the field; a blur would close the list before the click fires.
      onMouseDown={preventDefault}
    >
      {options.map((option, index) => (
        // biome-ignore lint/a11y/useKeyWithClickEvents: the field handles the keyboard
        // biome-ignore lint/a11y/useFocusableInteractive: the field uses aria-activedescendant
        <div
          key={option}
          id={getTimeOptionId(id, index)}
          className="TimeList__option"
          role="option"
          aria-selected={option === selectedTimestamp}
          data-active={index === activeIndex || undefined}
          onClick={() => onPick(option)}
        >
          {formatDateAs(option, momentParams.timePicker)}
        </div>
      ))}
    </div>
  );
}
