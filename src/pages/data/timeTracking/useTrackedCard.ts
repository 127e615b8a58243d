import { useState } from 'react';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';

/** Returns the name of the tracked card, also after somebody has archived it. It can't be opened then. */
export function useTrackedCard(cardId: string): { name: string | undefined; isAvailable: boolean } {
  const card = useSyncQueryModelById('card', cardId);
  const [last, setLast] = useState(card);
  if (card && card !== last) setLast(card);
  return { name: last?.id === cardId ? last.name : undefined, isAvailable: !!card };
}
