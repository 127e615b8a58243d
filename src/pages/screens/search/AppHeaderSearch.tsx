/*
 * Renders the header's search button and, while the search is open, a text field with a popover
 * for filters and results. Text and options live in this component's state; change hands them to
 * the shared search engine, and showResults copies the engine's results into state for the
 * popover. The button, shortcuts, dialogs, deep links, picked results and presses outside all open
 * or close the search through setActive. A query submitted with Enter waits in a ref until its
 * results arrive, and then the first of them is opened.
 */
import { Search, X } from 'lucide-react';
import {
  type FormEvent,
  type KeyboardEvent,
  type MouseEvent,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useUserSearchContext, useUserSearchIndex } from '../../data/search/UserSearchContext';
import type {
  UserSearchDocument,
  UserSearchOptions,
  UserSearchResult,
} from '../../data/search/UserSearchDocument';
import { FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME } from '../../kit/focus/focusLock';
import { FOCUSABLE } from '../../kit/focus/tabStops';
import { isEditingKey } from '../../kit/focus/watchTyping';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { isTextField } from '../../kit/keys/isTextField';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { KeyboardShortcutsGlobalOverride } from '../../kit/keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { findLayer } from '../../kit/overlays/layerOrigins';
import { useOutSideEvent } from '../../kit/overlays/useOutSideEvent';
import { classNames } from '../../kit/utils/classNames';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { GLOBAL_KEYBOARD_SHORTCUTS } from '../../navigation/shortcuts/GLOBAL_KEYBOARD_SHORTCUTS';
import { groupSearchResults } from './searchGroups';
import './AppHeaderSearch.css';

/** The fewest characters for which Enter opens the first result. One is a whole word in Chinese. */
export const MIN_VALID_SEARCH_VALID = 1;

const OUTSIDE_EVENTS = ['pointerdown', 'focusin'] as const;
/**
 * One shared object, because change compares options by reference: typing passes the current
 * object on, so the options alone then start no search.
 */
const NO_OPTIONS: UserSearchOptions = {};

/**
 * Imported dynamically, so the header can render before the popover's code has arrived.
 */
const popoverModule = new LazyModule(() => import('./AppHeaderSearchPopover'));

interface AppHeaderSearchProps {
  /** Shows only the icon while the search is closed. */
  isCompact?: boolean | undefined;
  onActiveChange?: ((isActive: boolean) => void) | undefined;
}

/** The header's search field, with filters and results in a popover below it. */
export function AppHeaderSearch({ isCompact = false, onActiveChange }: AppHeaderSearchProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const userSearch = useUserSearchContext();
  const root = useRef<HTMLElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  const field = useRef<HTMLInputElement>(null);
  const [isActive, setIsActive] = useState(false);
  const [text, setText] = useState('');
  const [options, setOptions] = useState(NO_OPTIONS);
  /** Null until the first search has finished. */
  const [results, setResults] = useState<readonly UserSearchResult[] | null>(null);
  /** The query that was submitted with Enter, until its results arrive. */
  const submitted = useRef<string | null>(null);
  const popover = useLazyModule(popoverModule, isActive);
  useUserSearchIndex(isActive, options);

  // Forgets a submitted query in both directions, so results that arrive late can't open anything.
  // Old results are dropped on opening but kept on closing, because the popover still shows them
  // while it animates out.
  const setActive = (isNowActive: boolean) => {
    submitted.current = null;
    setText('');
    setIsActive(isNowActive);
    if (isNowActive) setResults(null);
    else userSearch.cancel();
    onActiveChange?.(isNowActive);
  };
  // Null results count as empty here, so closing before any search has finished is tracked as
  // well.
  const endSearchFlow = () => {
    if (!results?.length) analytics?.track('search_dismiss_on_empty_state');
    setActive(false);
  };
  const handleButtonClick = useStableCallback(() => {
    if (isActive) {
      // The field is unmounted on closing, so the focus goes to the button, which stays mounted in
      // both states.
      endSearchFlow();
      button.current?.focus();
    } else {
      analytics?.track('search_button_tapped');
      setOptions(NO_OPTIONS);
      setActive(true);
    }
  });
  // Doesn't go through endSearchFlow, since picking a result is not a dismissal.
  const gotoSearchItemClick = useStableCallback(({ searchCategory, id }: UserSearchDocument) => {
    userSearch.selectSearch(searchCategory, id);
    setActive(false);
  });
  // Serves both the field and the filters. Leading spaces are dropped from the shown text, but a
  // trailing one stays so that the user can go on to the next word. Going from "milk" to "milk "
  // therefore updates the field without a new search, while a new options object searches again
  // for the same text.
  const change = (newText: string, newOptions: UserSearchOptions) => {
    submitted.current = null;
    setText(newText.trimStart());
    setOptions(newOptions);
    if (newText.trim() !== text.trim() || newOptions !== options)
      userSearch.search(newText.trim(), newOptions);
  };
  const handleSubmitSearch = (event: FormEvent) => {
    event.preventDefault();
    // Set before the search starts, so the query is already known if the results come at once.
    submitted.current = text.trim();
    userSearch.searchImmediate(text.trim(), options);
  };
  const focusFirstResult = (event: KeyboardEvent) => {
    // While an input method is composing text, the arrow keys belong to its list of candidates.
    if (event.key !== 'ArrowDown' || event.nativeEvent.isComposing) return;
    event.preventDefault();
    root.current?.querySelector<HTMLElement>('.AppHeaderSearchResult')?.focus();
  };
  const focusField = () => field.current?.focus();
  /** Leaves the caret in the field, unless the user clicks on another control of the search. */
  const keepCaret = (event: MouseEvent<HTMLElement>) => {
    // React also passes on events from menus rendered elsewhere, so the control found may lie
    // outside this element in the DOM.
    const control = (event.target as Element).closest(FOCUSABLE);
    // The filters' menus are rendered elsewhere in the page, so their items don't take the focus either.
    if (!isActive || (control && event.currentTarget.contains(control))) return;
    // Stops the browser from moving the focus on mouse down.
    event.preventDefault();
    focusField();
  };
  /** What the user types while a filter or a result has the focus goes into the field. */
  const typeInField = ({ nativeEvent, target }: KeyboardEvent) => {
    // A space presses the focused button.
    if (isActive && nativeEvent.key !== ' ' && isEditingKey(nativeEvent) && !isTextField(target))
      focusField();
  };

  const showResults = useStableCallback(() => {
    const { searchValue, searchResults } = userSearch.searchSubscription.getCurrentValue();
    // Other screens run their searches through the same engine.
    if (searchValue !== field.current?.value.trim()) return;
    // An empty query gives null rather than an empty list, so the popover doesn't claim that
    // nothing was found.
    setResults(searchValue ? searchResults : null);
    // If "milk" was submitted, results for "milk" open the first one. Without Enter the ref is
    // null and matches no query, and an empty submitted query fails the length check.
    const isSubmitted = submitted.current === searchValue && searchValue.length >= MIN_VALID_SEARCH_VALID;
    // Cleared after one use, so a later update for the same query only refreshes the list.
    submitted.current = null;
    // The best result of all could be far down, in a later group.
    const first = groupSearchResults(searchResults)[0]?.members[0];
    if (isSubmitted && first) gotoSearchItemClick(first);
  });
  useEffect(
    () => (isActive ? userSearch.searchSubscription.subscribe(showResults) : undefined),
    [isActive, userSearch, showResults],
  );
  // The field doesn't exist until the open state has rendered, so it can't be focused in the
  // handler that opens the search.
  useLayoutEffect(() => {
    if (isActive) field.current?.focus();
  }, [isActive]);

  // A request from a dialog must not close a search that is already open, as the toggle would.
  const openFromDialog = useStableCallback(() => {
    if (!isActive) handleButtonClick();
  });
  useEffect(() => userSearch.openRequests.on(openFromDialog), [userSearch, openFromDialog]);
  useDeepLink('opensearch', () => {
    analytics?.track('search_deep_link_activated');
    if (!isActive) setActive(true);
  });
  const handleOutSideEvent = ({ type, target }: Event) => {
    // The focus isn't sent to the button here, because the press itself decides where it goes.
    if (type === 'pointerdown') endSearchFlow();
    // The dimmed page must not get the focus, by Tab or because a view has just loaded. A filter's menu may.
    else if (!findLayer(target as Node)) focusField();
  };
  useOutSideEvent(OUTSIDE_EVENTS, root, isActive ? handleOutSideEvent : undefined);
  const openShortcut = useKeyboardShortcut(GLOBAL_KEYBOARD_SHORTCUTS.OPEN_SEARCH, handleButtonClick);
  // Runs the same toggle as the open shortcut, but is registered only while the search is open, so
  // it can't open it.
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, handleButtonClick);
  // Memoized so that typing, which renders the component again, doesn't produce new shortcut
  // lists.
  const closedShortcuts = useMemo(() => [openShortcut], [openShortcut]);
  const openShortcuts = useMemo(() => [openShortcut, closeShortcut], [openShortcut, closeShortcut]);

  const searchLabel = formatMessage('AppHeaderSearch.buttons.search');
  const buttonLabel = isActive ? formatMessage('AppHeaderSearch.buttons.search.close') : searchLabel;
  return (
    <search
      ref={root}
      className={classNames(
        'AppHeaderSearch',
        isActive && 'AppHeaderSearch--isActive',
        // The dialog from which the user has opened the search holds the focus until it has closed.
        isActive && FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME,
        isCompact && 'AppHeaderSearch--isCompact',
      )}
      onMouseDown={keepCaret}
      onKeyDown={typeInField}
    >
      {isActive ? (
        <KeyboardShortcutsGlobalOverride shortcuts={openShortcuts}>
          <form className="AppHeaderSearch__form" onSubmit={handleSubmitSearch}>
            <Search className="u-small-icon" aria-hidden />
            <input
              ref={field}
              className="AppHeaderSearch__input"
              dir="auto"
              autoComplete="off"
              spellCheck={false}
              aria-label={searchLabel}
              placeholder={formatMessage('AppHeaderSearch.textField.placeholder')}
              value={text}
              onChange={({ target }) => change(target.value, options)}
              onKeyDown={focusFirstResult}
            />
          </form>
        </KeyboardShortcutsGlobalOverride>
      ) : (
        <KeyboardShortcutsGlobal shortcuts={closedShortcuts} />
      )}
      <button
        ref={button}
        type="button"
        className="AppHeaderSearch__button"
        aria-label={buttonLabel}
        title={buttonLabel}
        aria-expanded={isActive}
        onClick={handleButtonClick}
      >
        {isActive ? <X aria-hidden /> : <Search aria-hidden />}
        {!isActive && <span className="AppHeaderSearch__label u-cut">{searchLabel}</span>}
      </button>
      {popover && (
        <popover.AppHeaderSearchPopover
          isVisible={isActive}
          options={options}
          results={results}
          onOptionsChange={(newOptions) => change(text, newOptions)}
          onPick={gotoSearchItemClick}
          focusField={focusField}
        />
      )}
    </search>
  );
}
