import { ServiceError } from '../http/ServiceError';
import type { Caller } from './RecordStore';

/** Extends a document that several users can edit and that clients save whole. */
export interface Edition {
  /** Increases with every save. Clients send back the revision that they have edited. */
  readonly revision?: number | undefined;
  /** The device that saved the document last. */
  readonly savedBy?: number | undefined;
  /** The revision that this device had edited. */
  readonly editedRevision?: number | undefined;
}

/**
 * Returns the values for the next save. Throws a 409 error with the `current` document if another device has
 * saved one that the caller hasn't seen, because the save would undo that without anybody noticing. A device may
 * repeat its own last save, whose response may have been lost. But if that save was merged with another member's,
 * the repetition is based on an earlier revision and must be merged again.
 */
export function nextEdition<Document extends Edition>(
  existing: Document | undefined,
  seen = 0,
  { device }: Caller,
  toCurrent: (existing: Document) => object,
): Edition {
  // There is nothing that the save could undo.
  if (!existing) return { revision: 1, savedBy: device, editedRevision: seen };
  const { revision = 0, savedBy, editedRevision } = existing;
  const isRepetition = savedBy === device && editedRevision === seen;
  if (revision !== seen && !isRepetition) throw changedMeanwhile(toCurrent(existing));
  return { revision: revision + 1, savedBy: device, editedRevision: seen };
}

export function changedMeanwhile(current: object): ServiceError {
  return new ServiceError(409, 'Another member has changed this meanwhile', undefined, { current });
}
