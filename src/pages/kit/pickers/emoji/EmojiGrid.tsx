import { defaultRangeExtractor, useVirtualizer } from '@tanstack/react-virtual';
import { chunk, clamp } from 'es-toolkit';
import { type KeyboardEvent, type MouseEvent, useMemo, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../../i18n/useI18n';
import type { EmojiEntry } from './emojiEntries';
import './EmojiGrid.css';

const COLUMNS = 10;
/** The height of a cell plus the gap, in pixels. */
const ROW_HEIGHT = 32;

interface EmojiGridProps {
  label: string;
  entries: readonly EmojiEntry[];
  currentValue: string | null | undefined;
  scrollElement: HTMLElement | null;
  onPick: (emoji: string) => void;
}

/** A virtualised grid of emojis. It is a single tab stop; the arrow keys move between the emojis. */
export function EmojiGrid({ label, entries, currentValue, scrollElement, onPick }: EmojiGridProps) {
  const { direction } = useI18n();
  const [tabStop, setTabStop] = useState(0);
  const rows = useMemo(() => chunk([...entries], COLUMNS), [entries]);
  const stopIndex = clamp(tabStop, 0, Math.max(entries.length - 1, 0));
  const stopRow = Math.floor(stopIndex / COLUMNS);
  const virtualizer = useVirtualizer({
    count: rows.length,
    getScrollElement: () => scrollElement,
    estimateSize: () => ROW_HEIGHT,
    overscan: 4,
    // Always render the row with the tab stop, because unmounting it would lose the focus.
    rangeExtractor: (range) => [...new Set([...defaultRangeExtractor(range), stopRow])].sort((a, b) => a - b),
  });

  const handleClick = ({ target }: MouseEvent) => {
    const cell = target instanceof Element ? target.closest<HTMLElement>('[data-emoji]') : null;
    if (cell?.dataset.emoji) onPick(cell.dataset.emoji);
  };

  const handleKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    const forward = direction === 'rtl' ? -1 : 1;
    const step = { ArrowRight: forward, ArrowLeft: -forward, ArrowDown: COLUMNS, ArrowUp: -COLUMNS }[
      event.key
    ];
    const next = stopIndex + (step ?? 0);
    if (!step || !entries[next]) return;
    event.preventDefault();
    const grid = event.currentTarget;
    flushSync(() => setTabStop(next));
    grid.querySelector<HTMLElement>('[tabindex="0"]')?.focus();
  };

  return (
    <div
      className="EmojiGrid"
      role="listbox"
      aria-label={label}
      style={{ blockSize: virtualizer.getTotalSize() }}
      onClick={handleClick}
      onKeyDown={handleKeyDown}
    >
      {virtualizer.getVirtualItems().map(({ index: row, start }) => (
        <div key={row} className="EmojiGrid__row" style={{ insetBlockStart: start }}>
          {rows[row]?.map(({ emoji, searchTerms }, column) => (
            <button
              key={emoji}
              type="button"
              role="option"
              aria-selected={emoji === currentValue}
              aria-label={searchTerms[0] ?? emoji}
              title={searchTerms.join(' ')}
              data-emoji={emoji}
              tabIndex={row * COLUMNS + column === stopIndex ? 0 : -1}
            >
              {emoji}
            </button>
          ))}
        </div>
      ))}
    </div>
  );
}
