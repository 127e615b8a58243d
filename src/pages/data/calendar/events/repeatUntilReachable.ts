import { delay } from 'es-toolkit';
import { isUnreachable } from '../accounts/CalendarRequestError';

/** In milliseconds. */
const REPEAT_INTERVAL = 2000;
const MAX_REPEATS = 300;

/** Repeats a request for up to ten minutes while the provider or the service can't be reached. */
export async function repeatUntilReachable<Result>(request: () => Promise<Result>): Promise<Result> {
  for (let count = 0; ; count++) {
    try {
      return await request();
    } catch (error) {
      if (!isUnreachable(error) || count === MAX_REPEATS) throw error;
    }
    await delay(REPEAT_INTERVAL);
  }
}
