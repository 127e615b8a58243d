import type { VirtualItem } from '@tanstack/react-virtual';
import { atom, useAtomValue } from 'jotai';
import {
  createContext,
  type RefObject,
  type UIEvent,
  useCallback,
  useContext,
  useEffect,
  useLayoutEffect,
  useState,
} from 'react';
import { useLocation } from 'react-router';
import { useRouteParams } from '../../navigation/routes/useRouteParams';

/** Where a part of a view, such as a column, is scrolled to. */
export interface ScrollState {
  readonly top: number;
  readonly left?: number;
  /** The items that a virtualised part has measured. With other heights, `top` would lead to other items. */
  readonly measurements?: VirtualItem[];
}

/** By the ID of the part. The functions read the state, which is too costly to compute on every scroll event. */
type ScrollStates = Map<string, () => ScrollState>;

/** How each list and board was last shown since the window was opened. `view` identifies its layout and filters. */
const shownViewsAtom = atom(() => new Map<string, { view: string; states: ScrollStates }>());

export const ScrollStatesContext = createContext<ScrollStates | null>(null);

/**
 * Returns the scroll states of the list or board in the URL. It opens where the user left it, or at its start if the
 * layout or the filters are different from then. Changing the layout starts anew too.
 */
export function useScrollStates(layout: string | number): ScrollStates {
  const { search } = useLocation();
  const route = useRouteParams();
  const [place] = useState(
    () =>
      route.selectedBoardId ??
      route.selectedCategoryId ??
      route.selectedLabelId ??
      route.selectedCustomViewId ??
      route.selectedGroceryBoardId ??
      route.taskGroupsType,
  );
  const view = `${layout}${search}`;
  const shownViews = useAtomValue(shownViewsAtom);
  const [current, setCurrent] = useState(() => {
    const last = shownViews.get(place);
    return { layout, states: last?.view === view ? last.states : (new Map() as ScrollStates) };
  });
  if (current.layout !== layout) setCurrent({ layout, states: new Map() });
  const { states } = current;

  useEffect(() => void shownViews.set(place, { view, states }), [shownViews, place, view, states]);
  useEffect(() => {
    return () => {
      // Until they are replaced, the functions keep the elements of the closed view in memory.
      for (const [id, getState] of states) {
        const state = getState();
        states.set(id, () => state);
      }
    };
  }, [states]);
  return states;
}

/** Returns where a part of the view was last scrolled to, and the function to call whenever the user scrolls it. */
export function useScrollState(partId: string) {
  const states = useContext(ScrollStatesContext);
  const [initialScroll] = useState(() => states?.get(partId)?.());
  const onScroll = useCallback(
    (getState: () => ScrollState) => void states?.set(partId, getState),
    [states, partId],
  );
  return { initialScroll, onScroll };
}

/**
 * Scrolls the element to where the user left it. Its content must have its full size from the start. Use
 * `useScrollState` for a virtualised part.
 */
export function useKeptScroll(ref: RefObject<HTMLElement | null>) {
  const { initialScroll, onScroll } = useScrollState('');
  useLayoutEffect(() => {
    if (initialScroll) ref.current?.scrollTo({ ...initialScroll, behavior: 'instant' });
  }, [ref, initialScroll]);
  return {
    initialScroll,
    onScroll({ currentTarget: { scrollLeft: left, scrollTop: top } }: UIEvent) {
      onScroll(() => ({ left, top }));
    },
  };
}
