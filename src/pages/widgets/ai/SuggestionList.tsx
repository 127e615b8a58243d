/*
 * Renders the state from `useSuggestions` as a focusable group: placeholders while loading, an
 * error if there is one, and a button for each text. A click hands its text to `addSuggestions`,
 * which drops it from the batch. The texts serve as React keys and so must be unique, which
 * `useSuggestions` ensures by passing them through a `Set`.
 */
import { Plus } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { Skeleton } from '../../kit/placeholders/Skeleton';
import type { Suggestions } from './useSuggestions';
import './SuggestionList.css';

type SuggestionListProps = Omit<Suggestions, 'tryAgain'>;

/** Suggested texts, each of which is added by a click. */
export function SuggestionList({
  suggestions,
  isSample,
  loading,
  error,
  addSuggestions,
}: SuggestionListProps) {
  const label = useI18n().formatMessage('_.ai.title.suggestions');
  const list = useRef<HTMLDivElement>(null);
  // Moves the focus into the list once, on mount. The negative `tabIndex` makes the group
  // focusable from code without adding a tab stop.
  useEffect(() => list.current?.focus({ preventScroll: true }), []);
  const add = (item: string, row: HTMLElement | null) => {
    // The row disappears, and the focus would go with it.
    const next = row?.nextElementSibling ?? row?.previousElementSibling;
    // Must run before `addSuggestions`, while the neighbours can still be found. With Tent, Map
    // and Stove, taking Map focuses Stove, and taking Stove focuses Map; after the only row, the
    // group itself takes the focus.
    (next?.querySelector('button') ?? list.current)?.focus();
    addSuggestions([item]);
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: the suggestions are not a part of a form
    <div
      ref={list}
      className="SuggestionList"
      role="group"
      aria-label={label}
      aria-busy={loading}
      data-autofocus
      tabIndex={-1}
    >
      {loading && <Skeleton count={5} height="var(--size-control-large)" />}
      {error && (
        <p className="SuggestionList__error" role="alert">
          <FormattedMessage id={error} />
        </p>
      )}
      <ul>
        {suggestions.map((item) => (
          <li key={item}>
            <button type="button" onClick={(event) => add(item, event.currentTarget.closest('li'))}>
              <Plus className="u-small-icon" aria-hidden />
              <span dir="auto">{item}</span>
            </button>
          </li>
        ))}
      </ul>
      {isSample && suggestions.length > 0 && (
        <p className="SuggestionList__note">
          <FormattedMessage id="_.ai.sampleTexts" />
        </p>
      )}
    </div>
  );
}
