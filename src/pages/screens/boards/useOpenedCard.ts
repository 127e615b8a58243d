import { type RefObject, useEffect, useMemo } from 'react';
import { useSyncContext } from '../../data/store/SyncContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import type { FocusRequest } from '../../widgets/columns/useColumnKeys';

/** Returns the card in the URL, which may have been opened from the search while its tile is out of view. */
export function useOpenedCard(): FocusRequest | null {
  const { read } = useSyncContext();
  const { selectedTaskId: itemId } = useRouteParams();
  return useMemo(() => {
    const groupId = read().card.get(itemId ?? '')?.sectionId;
    return itemId && groupId ? { groupId, itemId } : null;
  }, [read, itemId]);
}

/**
 * Moves the focus to the card's tile when its pane closes. If the card was opened from elsewhere, the pane
 * itself would return the focus to whatever card had it before. `focusCard` also finds a tile that isn't rendered.
 */
export function useReturnToTile(
  view: RefObject<HTMLElement | null>,
  cardId: string | undefined,
  focusCard?: (cardId: string) => void,
): void {
  const focusTile = useStableCallback((id: string, tile: string) => {
    if (focusCard) focusCard(id);
    else view.current?.querySelector<HTMLElement>(`${tile} [data-row-focus]`)?.focus({ preventScroll: true });
  });
  useEffect(() => {
    if (cardId === undefined) return;
    return () => {
      const active = document.activeElement;
      const tile = `[data-item-id="${CSS.escape(cardId)}"]`;
      const isFree =
        active === document.body || (view.current?.contains(active) && active?.matches(':focus-visible'));
      if (isFree && !active?.closest(tile)) focusTile(cardId, tile);
    };
  }, [view, cardId, focusTile]);
}
