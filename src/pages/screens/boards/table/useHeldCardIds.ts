/*
 * Wraps the card IDs in objects for `useHeldColumns` and unwraps the result into the same kind of
 * map.
 */
import { useMemo } from 'react';
import { useFindTickedCard } from '../../../data/cards/useFindTickedCard';
import { useHeldColumns } from '../../../kit/lists/useHeldOrder';

/** Returns the cards of each section with those that the user is ticking in their places. */
export function useHeldCardIds(cardIds: ReadonlyMap<string, readonly string[]>, isDragging: boolean) {
  const columns = useMemo(
    () => new Map(Array.from(cardIds, ([sectionId, ids]) => [sectionId, ids.map((id) => ({ id }))])),
    [cardIds],
  );
  const { shown, listProps } = useHeldColumns<{ id: string }, string>(columns, {
    isDragging,
    find: useFindTickedCard(),
  });
  const shownIds = useMemo(() => {
    // If nothing is held back, the caller gets its own map again, so whatever is memoised on it
    // isn't computed anew.
    if (shown === columns) return cardIds;
    return new Map(Array.from(shown, ([sectionId, cards]) => [sectionId, cards.map(({ id }) => id)]));
  }, [cardIds, columns, shown]);
  return { shown: shownIds, listProps };
}
