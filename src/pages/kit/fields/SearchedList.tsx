import { type KeyboardEvent, type ReactNode, useRef } from 'react';
import { classNames } from '../utils/classNames';
import './SearchedList.css';

/** A virtualised list that has been scrolled doesn't start with its first item. */
const FIRST_BUTTON = 'li:first-child:not([aria-posinset]:not([aria-posinset="1"])) button';
/** Buttons that would take back a choice or open a menu. */
const OTHER_BUTTONS = ':disabled, [aria-disabled="true"], [aria-checked="true"], [aria-expanded]';

interface SearchedListProps {
  query: string;
  className?: string | undefined;
  /** Called for Enter when the first match is already chosen, for example by the Enter before. */
  onDone?: (() => void) | undefined;
  /** Whether the choice has been changed. Enter in the empty field then calls `onDone`, too. */
  isChanged?: boolean | undefined;
  /** A search field and the list of its matches, each with a button that chooses it. */
  children: ReactNode;
}

/**
 * Lets Enter in a search field choose the first match, which is highlighted. Enter never takes back a choice, so that
 * pressing it twice does no harm.
 */
export function SearchedList({ query, className, onDone, isChanged = false, children }: SearchedListProps) {
  const root = useRef<HTMLDivElement>(null);
  const isSearching = query.trim() !== '';

  const handleKeyDown = (event: KeyboardEvent) => {
    // The field may have buttons of its own.
    const field = event.target;
    const isInField = field instanceof HTMLInputElement;
    if (event.key !== 'Enter' || event.defaultPrevented || event.nativeEvent.isComposing || !isInField)
      return;
    event.preventDefault();
    if (event.repeat) return;
    if (!isSearching && isChanged) onDone?.();
    const button = isSearching && root.current?.querySelector<HTMLElement>(FIRST_BUTTON);
    if (!button) return;
    if (!button.matches(OTHER_BUTTONS)) {
      button.click();
      // The next letters search for another one.
      field.select();
    } else if (button.matches('[aria-checked="true"]')) onDone?.();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only handles keys bubbling from the field
    <div
      ref={root}
      className={classNames('SearchedList', isSearching && 'SearchedList--isSearching', className)}
      onKeyDown={handleKeyDown}
    >
      {children}
    </div>
  );
}
