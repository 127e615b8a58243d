import { Positioning2 } from '../../../model/positions/Positioning2';

/** Returns a position after all the given records. */
export function getLastPosition(records: Iterable<{ readonly position: string | null }>): string {
  return Positioning2.getNewLast(Positioning2.getModelWithMaxPosition(records)?.position);
}
