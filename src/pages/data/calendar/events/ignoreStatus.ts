import { getStatusCode } from '../accounts/CalendarRequestError';

const CONFLICT = 409;

const isGoneStatus = (status: number) => [404, 410].includes(status);

/** Whether the request has failed because the event no longer exists. */
export const isGone = (error: unknown) => isGoneStatus(getStatusCode(error) ?? 0);

async function ignoreStatus(request: Promise<void>, isIgnored: (status: number) => boolean): Promise<void> {
  try {
    await request;
  } catch (error) {
    const status = getStatusCode(error);
    if (status === undefined || !isIgnored(status)) throw error;
  }
}

/** The event exists already, because only the response to an earlier attempt was lost. */
export const ignoreConflict = (creation: Promise<void>) =>
  ignoreStatus(creation, (status) => status === CONFLICT);

export const ignoreGone = (deletion: Promise<void>) => ignoreStatus(deletion, isGoneStatus);

/** For a creation that an earlier page has already sent, and that a provider can refuse in its own way. */
export const ignoreResponse = (creation: Promise<void>) => ignoreStatus(creation, () => true);
