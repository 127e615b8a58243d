import type { CardRecord } from '../../../model/records/CardRecord';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';

export function useSyncCardById(id: string | null): CardRecord | null {
  return useSyncQueryModelById('card', id);
}
