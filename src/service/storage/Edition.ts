import { ServiceError } from '../http/ServiceError';
import type { Caller } from './RecordStore';

/** Extends a document that several users can edit and that clients save whole. */
export interface Edition {
  /** Increases with every save. Clients send back the revision that they have edited. */
  readonly revision?: number | undefined;
  /** The device that saved the document last. */
  readonly savedBy?: number | undefined;
}

/**
 * Returns the values for the next save. Throws a 409 error with the `current` document if another device has
 * saved one that the caller hasn't seen, because the save would undo that without anybody noticing. A device
 * always counts as knowing its own last save, whose response may have been lost.
 */
export function nextEdition(
  existing: Edition | undefined,
  seen: number | undefined,
  { device }: Caller,
  getCurrent: () => object,
): Edition {
  const { revision = 0, savedBy = device } = existing ?? {};
  if (revision !== (seen ?? 0) && savedBy !== device) throw changedMeanwhile(getCurrent());
  return { revision: revision + 1, savedBy: device };
}

export function changedMeanwhile(current: object): ServiceError {
  return new ServiceError(409, 'Another member has changed this meanwhile', undefined, { current });
}
