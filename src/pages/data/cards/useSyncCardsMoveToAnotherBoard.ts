import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { addReceivedCards } from './addReceivedCards';
import { fetchSyncHttpCardMove } from './cardRequests';

async function move(
  { authToken, read, update, pushEdits }: ServiceAccess,
  cardIds: Iterable<string>,
  sectionId: string,
) {
  await pushEdits();
  const cards = await fetchSyncHttpCardMove(authToken, [...cardIds], sectionId);
  update(addReceivedCards(read(), cards));
  return cards;
}

/** Resolves with the moved cards, which have new IDs. The next sync removes the old ones from the store. */
export function useSyncCardsMoveToAnotherBoard() {
  return useServiceOperation(move);
}
