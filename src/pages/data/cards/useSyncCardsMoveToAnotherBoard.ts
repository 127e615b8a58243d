import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { addReceivedCards } from './addReceivedCards';
import { fetchSyncHttpCardMove } from './cardRequests';
import { getCardsInBoardOrder } from './getCardsInBoardOrder';

async function move(
  { authToken, read, update, pushEdits }: ServiceAccess,
  cardIds: Iterable<string>,
  sectionId: string,
) {
  await pushEdits();
  const ids = getCardsInBoardOrder(read(), cardIds).map(({ id }) => id);
  const cards = await fetchSyncHttpCardMove(authToken, ids, sectionId);
  update(addReceivedCards(read(), cards));
  return cards;
}

/** Resolves with the moved cards, which have new IDs. The next sync removes the old ones from the store. */
export function useSyncCardsMoveToAnotherBoard() {
  return useServiceOperation(move);
}
