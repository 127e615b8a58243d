import { isHttpError } from '../rest/createHttpError';
import { mergeEdits } from './mergeEdits';

interface Revised {
  readonly revision?: number | undefined;
}

/** Thrown when another member has changed the same parts of an object, so that the user must decide. */
export class EditConflictError<Value, Current> extends Error {
  override readonly name = 'EditConflictError';

  constructor(
    /** Both members' edits, with the user's own where they conflict. Saving this replaces the other member's. */
    readonly merged: Value,
    /** The object as the service has it now. */
    readonly current: Current,
    readonly conflicts: ReadonlyMap<string, unknown>,
  ) {
    super(`Another member has changed ${[...conflicts.keys()].join()}`);
  }
}

/**
 * Saves an object that several members edit. If another member has saved it since `base` was loaded, saves both
 * members' edits, or throws an `EditConflictError` if these exclude each other.
 */
export async function saveMerged<Value extends Revised, Result, Current = Value>(
  base: Value | undefined,
  edited: Value,
  send: (value: Value) => Promise<Result>,
  toValue: (current: Current) => Value,
): Promise<Result> {
  try {
    return await send(edited);
  } catch (error) {
    const current = getNewerVersion<Current>(error);
    if (current === undefined) throw error;
    const newer = toValue(current);
    // Sending the same revision again would be refused forever.
    if (newer.revision === edited.revision) throw error;
    const { merged, conflicts } = mergeEdits(base, { ...edited, revision: newer.revision }, newer);
    if (conflicts.size > 0) throw new EditConflictError(merged, current, conflicts);
    return saveMerged(newer, merged, send, toValue);
  }
}

/** Whether a request failed because another member has deleted the object. */
export function isDeletedError(error: unknown): boolean {
  return isHttpError(error) && error.status === 410;
}

/** Returns the object that the service sends when it refuses to replace changes that the user hasn't seen. */
export function getNewerVersion<Value>(error: unknown): Value | undefined {
  if (!isHttpError(error) || error.status !== 409) return undefined;
  return error.payload?.current as Value | undefined;
}
