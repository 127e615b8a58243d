/*
 * Shows the filters and, below them, the results, a notice if there are none, or nothing while
 * `results` is null. SearchResults flattens the groups into one list of title rows and result
 * rows, of which the virtualizer renders just those near the visible part. Position, keyboard
 * focus and the mark for the best result are all worked out from that flat list or from the
 * buttons rendered for it.
 */
import { useVirtualizer } from '@tanstack/react-virtual';
import { type KeyboardEvent, memo, useCallback, useLayoutEffect, useMemo, useRef } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import type { UserSearchOptions, UserSearchResult } from '../../data/search/UserSearchDocument';
import { AnimatedInOut } from '../../kit/animation/AnimatedInOut';
import { useAnnounceResults } from '../../kit/hooks/useDelayedAnnouncement';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { EmptyStateIllustration } from '../../kit/placeholders/EmptyStateIllustration';
import { classNames } from '../../kit/utils/classNames';
import { AppHeaderSearchFilters } from './AppHeaderSearchFilters';
import { AppHeaderSearchResult } from './AppHeaderSearchResult';
import { groupSearchResults } from './searchGroups';
import './AppHeaderSearchPopover.css';

/** The row after the first group's title. */
const FIRST_RESULT_INDEX = 1;

/** In pixels. */
const TITLE_HEIGHT = 32;
/**
 * Rows are not measured: these heights become the real sizes of the list items and must fit the
 * styles. A group with three results takes 32 + 3 × 48 = 176 pixels.
 */
const RESULT_HEIGHT = 48;

interface ResultsProps {
  /** Null while there is nothing to search for. */
  results: readonly UserSearchResult[] | null;
  onPick: (result: UserSearchResult) => void;
  /** Moves the focus back to the field in which the user types. */
  focusField: () => void;
}

interface AppHeaderSearchPopoverProps extends ResultsProps {
  /**
   * Once this is false, the content stays for the leaving animation but is inert, so it takes
   * neither clicks nor focus.
   */
  isVisible: boolean;
  options: UserSearchOptions;
  onOptionsChange: (options: UserSearchOptions) => void;
}

export function AppHeaderSearchPopover({
  isVisible,
  options,
  onOptionsChange,
  results,
  onPick,
  focusField,
}: AppHeaderSearchPopoverProps) {
  const { formatMessage } = useI18n();
  // The header passes a new function on each render; a stable one lets the memoized SearchResults
  // skip renders in which the results are the same.
  const stableFocusField = useStableCallback(focusField);
  // An empty list still gives a count of 0, unlike null results, which give none.
  useAnnounceResults(isVisible && results ? () => results.length : null, results);
  return (
    <AnimatedInOut
      isVisible={isVisible}
      render={({ props, isLeaving }) => (
        <div
          {...props}
          className={classNames('AppHeaderSearchPopover', isLeaving && 'AppHeaderSearchPopover--isLeaving')}
          inert={isLeaving}
        >
          <AppHeaderSearchFilters options={options} onChange={onOptionsChange} focusField={focusField} />
          {results?.length ? (
            <SearchResults results={results} onPick={onPick} focusField={stableFocusField} />
          ) : (
            results && (
              <div className="AppHeaderSearchPopover__empty">
                <EmptyStateIllustration />
                {formatMessage('AppHeaderSearch.titles.noResults')}
              </div>
            )
          )}
        </div>
      )}
    />
  );
}

interface NumberedResult {
  readonly result: UserSearchResult;
  /**
   * Counts from 1 across all groups, without the titles.
   */
  readonly position: number;
}

const SearchResults = memo(function SearchResults({ results, onPick, focusField }: ResultsProps) {
  const { formatMessage } = useI18n();
  const scroller = useRef<HTMLDivElement>(null);
  /** Each row is a group's title or a result with its number. */
  const rows = useMemo(() => {
    // Declared outside the callback so that the count runs on from group to group. Groups of two
    // and one results give the rows title, 1, 2, title, 3.
    let position = 0;
    return groupSearchResults(results ?? []).flatMap(
      ({ titleI18nId, members }): (MessageId | NumberedResult)[] => [
        titleI18nId,
        ...members.map((result) => ({ result, position: ++position })),
      ],
    );
  }, [results]);
  // Titles are keyed by their message id, so no two groups may share a title. The key function is
  // memoized on the rows because the virtualizer computes its measurements anew when that function
  // changes.
  const virtualizer = useVirtualizer({
    count: rows.length,
    getScrollElement: () => scroller.current,
    estimateSize: (index) => (typeof rows[index] === 'string' ? TITLE_HEIGHT : RESULT_HEIGHT),
    getItemKey: useCallback(
      (index: number) => (typeof rows[index] === 'string' ? rows[index] : index),
      [rows],
    ),
    // The keyboard moves the focus to a neighbouring result, so that one must be rendered already.
    overscan: 4,
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: new results are shown from their start
  useLayoutEffect(() => {
    // Otherwise the new list would keep the scroll offset of the old one.
    scroller.current?.scrollTo({ top: 0 });
  }, [rows]);

  const moveFocus = (event: KeyboardEvent<HTMLElement>) => {
    if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return;
    // Keeps the arrow keys from scrolling the list on their own.
    event.preventDefault();
    // Titles contain no button, so the focus passes over them. Only rendered rows are found here.
    const buttons = [...event.currentTarget.querySelectorAll('button')];
    // From the second button, index 1, Down gives 2 and Up gives 0. Up from the first gives -1,
    // which leads back to the field; Down from the last finds no button and does nothing.
    const index = buttons.indexOf(event.target as HTMLButtonElement) + (event.key === 'ArrowDown' ? 1 : -1);
    if (index < 0) return focusField();
    // The browser's own scrolling is turned off, so that the next line moves the list no further
    // than needed.
    buttons[index]?.focus({ preventScroll: true });
    buttons[index]?.scrollIntoView({ block: 'nearest' });
  };

  // Covers the rows that aren't rendered too, so the scrollbar fits the whole list.
  const height = virtualizer.getTotalSize();
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keys come from the buttons inside
    <div
      ref={scroller}
      className="AppHeaderSearchPopover__results"
      style={{ blockSize: `min(${height}px, var(--AppHeaderSearchPopover-max-height))` }}
      onKeyDown={moveFocus}
    >
      <ul style={{ blockSize: height }}>
        {virtualizer.getVirtualItems().map(({ key, index, start, size }) => {
          // With only some rows in the DOM, assistive technology needs the explicit position and
          // set size below.
          const row = rows[index];
          return (
            <li
              key={key}
              className="AppHeaderSearchPopover__row"
              style={{ insetBlockStart: start, blockSize: size }}
              {...(typeof row === 'object' && {
                'aria-posinset': row.position,
                'aria-setsize': results?.length,
              })}
            >
              {typeof row === 'string' ? (
                <h2 className="AppHeaderSearchPopover__title">{formatMessage(row)}</h2>
              ) : (
                row && (
                  <AppHeaderSearchResult
                    result={row.result}
                    isBest={index === FIRST_RESULT_INDEX}
                    onPick={onPick}
                  />
                )
              )}
            </li>
          );
        })}
      </ul>
    </div>
  );
});
