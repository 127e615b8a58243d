import { useState } from 'react';
import { CalendarConnectionErrorReason } from '../../../../model/enums/CalendarConnectionErrorReason';

/**
 * Returns whether to show why a calendar could not be connected. An error from an earlier visit is only shown
 * if the user has to sign in again.
 */
export function useHasError(isConnecting: boolean, error: CalendarConnectionErrorReason): boolean {
  const [hasStarted, setHasStarted] = useState(isConnecting);
  if (isConnecting && !hasStarted) setHasStarted(true);
  if (error === CalendarConnectionErrorReason.INSUFFICIENT_PERMISSIONS) return true;
  return error !== CalendarConnectionErrorReason.NONE && hasStarted && !isConnecting;
}
