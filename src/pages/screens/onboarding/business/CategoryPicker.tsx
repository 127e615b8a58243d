/*
 * Implements a combobox whose text belongs to the parent, while the open state and the highlighted
 * row are kept here. Typed text goes up through onChange, comes back as value and narrows the
 * matches. A click or Enter ends in choose, which puts the full option into the field. The focus
 * stays in the field throughout, and aria-activedescendant names the highlighted row.
 */
import { Search } from 'lucide-react';
import { type KeyboardEvent, useId, useRef, useState } from 'react';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { TextField } from '../../../kit/fields/TextField';
import { useDebounceCallback } from '../../../kit/hooks/useDebounceCallback';
import './CategoryPicker.css';

const TYPING_PAUSE_MS = 800;

interface CategoryPickerProps {
  options: readonly string[];
  workspaceId: string;
  value: string;
  onChange: (text: string) => void;
}

/** A field that lists the business categories containing the entered text. */
export function CategoryPicker({ options, workspaceId, value, onChange }: CategoryPickerProps) {
  const analytics = useAnalytics();
  const listId = useId();
  const list = useRef<HTMLDivElement>(null);
  const [isOpen, setIsOpen] = useState(true);
  // An index into matches, not into options, with -1 for no row. Typing resets it, because the
  // same index could then mean another option.
  const [highlighted, setHighlighted] = useState(-1);
  // An empty value matches every option, since every string includes the empty one.
  const matches = options.filter((option) => option.toLowerCase().includes(value.toLowerCase()));
  const isListShown = isOpen && matches.length > 0;
  const trackTyping = useDebounceCallback(
    (text: string) =>
      analytics?.track('ob_business_category_search_type', { extra_str1: text, extra_str2: workspaceId }),
    TYPING_PAUSE_MS,
  );

  function choose(option: string): void {
    // The third extra is the text that led to the choice: value keeps its content from this
    // render, whatever onChange does.
    analytics?.track('ob_business_category_search_selected', {
      extra_str1: option,
      extra_str2: workspaceId,
      extra_str3: value,
    });
    onChange(option);
    // The chosen text still matches its own option, so the list would stay visible if it weren't
    // closed here.
    setIsOpen(false);
    setHighlighted(-1);
  }

  function highlight(index: number): void {
    // Adding the length first keeps the remainder from going negative. With 5 matches, 5 wraps to
    // 0 and -1 becomes 4. An empty list would give NaN, so the callers check the length.
    const next = (index + matches.length) % matches.length;
    setIsOpen(true);
    setHighlighted(next);
    list.current?.children[next]?.scrollIntoView({ block: 'nearest' });
  }

  function handleKeyDown(event: KeyboardEvent): void {
    // An input method uses the same keys to choose and accept a word.
    if (event.nativeEvent.isComposing) return;
    // Undefined while nothing is highlighted, so Enter is then left to the elements around the
    // field.
    const option = matches[highlighted];
    // ArrowDown goes from -1 to row 0. ArrowUp raises -1 to 0 before it subtracts, so it wraps to
    // the last row and not to the last but one.
    if (event.key === 'ArrowDown' && matches.length > 0) highlight(highlighted + 1);
    else if (event.key === 'ArrowUp' && matches.length > 0) highlight(Math.max(highlighted, 0) - 1);
    else if (event.key === 'Enter' && isListShown && option) choose(option);
    else if (event.key === 'Escape' && isListShown) setIsOpen(false);
    else return;
    // Reached only by keys that were handled. Stopping them keeps Enter or Escape from also acting
    // on an ancestor.
    event.preventDefault();
    event.stopPropagation();
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: handles the keys of the field inside
    <div className="CategoryPicker" onKeyDown={handleKeyDown}>
      <TextField
        autoFocus
        role="combobox"
        aria-label="Business category"
        aria-expanded={isListShown}
        aria-controls={listId}
        aria-activedescendant={isListShown && highlighted >= 0 ? `${listId}-${highlighted}` : undefined}
        autoComplete="off"
        placeholder="e.g. Real estate agency"
        startElement={<Search className="u-small-icon" aria-hidden />}
        value={value}
        onFocus={() => setIsOpen(true)}
        onChange={(text) => {
          onChange(text);
          trackTyping(text);
          setIsOpen(true);
          setHighlighted(-1);
        }}
      />
      <div ref={list} id={listId} className="CategoryPicker__list" role="listbox" hidden={!isListShown}>
        {matches.map((option, index) => (
          // biome-ignore lint/a11y/useKeyWithClickEvents: the field handles the keys
          <div
            key={option}
            id={`${listId}-${index}`}
            className="CategoryPicker__option"
            role="option"
            tabIndex={-1}
            aria-selected={option === value}
            data-highlighted={index === highlighted || undefined}
            // Keeps the focus in the field.
            onMouseDown={(event) => event.preventDefault()}
            onClick={() => choose(option)}
          >
            {option}
          </div>
        ))}
      </div>
    </div>
  );
}
