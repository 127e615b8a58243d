/*
 * Shows the suggestions panel's content: a filter field, shortcuts for groups of suggestions, the
 * suggestions themselves, and a status for loading and empty results. The typed text goes to a
 * hook that returns the list and its state. From these the component builds items that serve three
 * purposes at once: drawing a row, describing it to the drag context, and adding it to the day.
 * Rows share one tab stop, and their order on screen must match the order of the IDs given to the
 * roving focus.
 */
import { useDraggable } from '@dnd-kit/core';
import { useAtomValue } from 'jotai';
import { Funnel } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { MY_DAY_SHORTCUT_NAMES } from '../../../data/myDay/myDaySuggestions';
import { savedFilterCountAtom } from '../../../data/myDay/useMyDaySuggestionsFilter';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { SearchField } from '../../../kit/fields/SearchField';
import { Delayed } from '../../../kit/placeholders/Delayed';
import { EmptyPicture } from '../../../kit/placeholders/EmptyPicture';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { MiniToastNotificationTheme } from '../../../kit/toasts/MiniToastNotificationSpec';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import type { ShortcutItem, SuggestionItem } from '../drag/MyDayDragContext';
import { useRovingRows } from '../useRovingRows';
import { MyDayShortcut, MyDaySuggestion, type MyDaySuggestionLook } from './MyDaySuggestion';
import { useAddSuggestions } from './useAddSuggestions';
import { useShownSuggestions } from './useShownSuggestions';
import './MyDaySuggestions.css';

/**
 * Both kinds carry a `type`, which the code below uses to tell them apart.
 */
type Item = SuggestionItem | ShortcutItem;

/** The prefixes keep these IDs apart from those of entries, which are dragged in the same context. */
function getItemId(item: Item): string {
  // A shortcut gives, for example, "shortcut:due_today", and a task with the ID 42 gives
  // "suggestion:42". The same string is the React key, the drag ID and the row's `data-item-id`,
  // so it must be unique within the list.
  return `${item.type}:${item.type === 'shortcut' ? item.name : item.model.referencedObjectId}`;
}

/** Things to add to the day: the service's suggestions, or the tasks and cards that match the filter field. */
export function MyDaySuggestions() {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const [text, setText] = useState('');
  const { suggestions, isFiltered, isLoading, isSearching, canRefresh, refresh } = useShownSuggestions(text);
  const addSuggestions = useAddSuggestions();
  const [isScrolled, setIsScrolled] = useState(false);
  // A ref, since nothing on screen depends on it and a change needs no render.
  const hasSearched = useRef(false);
  useSavedToast();

  // A group is a selection from the same list, so its members also appear as rows below, and one
  // with both names counts in both groups. Groups without members are left out.
  const shortcuts = MY_DAY_SHORTCUT_NAMES.map(
    (name): ShortcutItem => ({
      type: 'shortcut',
      name,
      models: suggestions.filter((model) => model.shortcuts.includes(name)),
    }),
  ).filter(({ models }) => models.length > 0);
  // The position counts suggestions only: with two shortcuts above it, the first suggestion still
  // has position 0. It is stored with the item because it is passed on when the entry is created.
  const rows = suggestions.map(
    (model, suggestionPosition): SuggestionItem => ({
      type: 'suggestion',
      model,
      suggestionPosition,
      areSuggestionsFiltered: isFiltered,
    }),
  );
  // Typing a filter ends `isLoading`, so search results can appear before the default list is
  // ready.
  const items = isLoading ? [] : [...shortcuts, ...rows];
  const { currentId, listProps } = useRovingRows(items.map(getItemId));

  const changeText = (value: string) => {
    setText(value);
    // The search is reported once per mount, at the first change, however much is typed
    // afterwards.
    if (!hasSearched.current) analytics?.track('my_day_suggestions_searched');
    hasSearched.current = true;
  };
  const add = (item: Item) => {
    // An added suggestion leaves the list and the next row moves under the pointer, so a double
    // click would add that one too.
    ignoreDoubleClick();
    addSuggestions(item);
  };
  // The `output` element is a live region and stays mounted, so that screen readers notice when
  // its content changes. Its three states exclude each other: loading, nothing to suggest, and no
  // match for the filter.
  return (
    <div className="MyDaySuggestions">
      <div className="MyDaySuggestions__header" data-scrolled={isScrolled || undefined}>
        <SearchField
          value={text}
          placeholder={formatMessage('MyDaySuggestions.filter')}
          searchIcon={<Funnel className="u-small-icon" aria-hidden />}
          loading={isSearching}
          onChange={changeText}
        />
        {canRefresh && (
          <ButtonRounded theme="secondary" onClick={refresh}>
            {formatMessage('MyDaySuggestions.refresh')}
          </ButtonRounded>
        )}
      </div>
      <ul
        {...listProps}
        className="MyDaySuggestions__list"
        onScroll={({ currentTarget }) => setIsScrolled(currentTarget.scrollTop > 0)}
      >
        {items.map((item) => (
          <SortableItem
            key={getItemId(item)}
            item={item}
            isTabStop={getItemId(item) === currentId}
            onAdd={() => add(item)}
          />
        ))}
      </ul>
      <output className="MyDaySuggestions__status">
        {isLoading && (
          <Delayed>
            <LoadingSpinnerIcon />
          </Delayed>
        )}
        {!isLoading && !isFiltered && items.length === 0 && (
          <>
            <Lamp />
            <span>
              <FormattedMessage id="MyDaySuggestions.ai-suggestion" values={{ newLine: <br /> }} />
            </span>
          </>
        )}
        {isFiltered && items.length === 0 && (
          <>
            <MagnifyingGlass />
            {formatMessage('MyDaySuggestions.noSearchResults')}
          </>
        )}
      </output>
    </div>
  );
}

/** The sun is the bulb of a hanging lamp. */
function Lamp() {
  // The shade is drawn last and hides the bulb above y = 78. Of the circle, which reaches from 58
  // to 118, only the lower part shows. The cord ends at 36, just below the top of the shade at 34.
  return (
    <EmptyPicture>
      <path d="M140 0v36" stroke="var(--art-line)" strokeWidth="3" />
      <circle cx="140" cy="88" r="30" fill="var(--art-sun)" />
      <path d="M96 78a44 44 0 0 1 88 0z" fill="var(--art-sky-deep)" />
    </EmptyPicture>
  );
}

/** The glass shows only the sea. */
function MagnifyingGlass() {
  // The sea is a segment of the same circle. Its upper edge lies 10 below the centre, where the
  // radius of 42 leaves about 41 to each side of x = 132, hence 91 to 173. The outline comes last
  // to cover the edges.
  return (
    <EmptyPicture>
      <path d="M0 100h280v60H0z" fill="var(--art-land-deep)" />
      <circle cx="132" cy="74" r="42" fill="var(--art-paper)" />
      <path d="M91 84a42 42 0 0 0 82 0z" fill="var(--art-sky-deep)" />
      <g fill="none" stroke="var(--art-line)">
        <circle cx="132" cy="74" r="42" strokeWidth="5" />
        <path d="M163 105l30 30" strokeWidth="10" strokeLinecap="round" />
      </g>
    </EmptyPicture>
  );
}

/**
 * The list item carries the ID and the drag listeners, and its content holds the focusable
 * element. The roving focus looks for the two in that order.
 */
function SortableItem({ item, ...look }: MyDaySuggestionLook & { item: Item }) {
  const id = getItemId(item);
  // The item travels as `data`, so a drag has the models at hand. The `attributes` of dnd-kit are
  // left unused: they would make each list item a focusable button and break the single tab stop.
  const { setNodeRef, listeners, isDragging } = useDraggable({ id, data: item });
  return (
    <li {...listeners} ref={setNodeRef} data-item-id={id}>
      <ItemContent {...look} item={item} isDragging={isDragging} />
    </li>
  );
}

function ItemContent({ item, ...look }: MyDaySuggestionLook & { item: Item }) {
  if (item.type === 'suggestion') return <MyDaySuggestion {...look} model={item.model} />;
  return <MyDayShortcut {...look} name={item.name} count={item.models.length} />;
}

/**
 * Draws the content without `useDraggable`, since the row in the list already holds that drag ID.
 */
export function MyDaySuggestionDragOverlay({ item }: { item: Item }) {
  return <ItemContent item={item} isDragOverlay />;
}

/** Confirms each change of what the user doesn't want suggested. */
function useSavedToast(): void {
  const toasts = useMiniToastNotifications();
  const count = useAtomValue(savedFilterCountAtom);
  // Starts at the current count, so opening the panel confirms nothing.
  const confirmedCount = useRef(count);
  useEffect(() => {
    // The effect also runs when `toasts` changes, and without this check it would repeat the
    // message.
    if (confirmedCount.current === count) return;
    confirmedCount.current = count;
    toasts.set({
      id: 'MyDaySuggestions.saved',
      theme: MiniToastNotificationTheme.ACTION,
      message: <FormattedMessage id="MyDaySuggestions.saved" />,
      autoDismiss: true,
      actionsId: [],
      // The toast has no actions, so both callbacks are empty.
      renderButton: () => null,
      onActionClick: () => {},
    });
  }, [count, toasts]);
}
