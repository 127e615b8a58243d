import { useState } from 'react';

/**
 * Returns the update time of the value that the user started from if another one has been stored since, and otherwise
 * undefined.
 */
export function useOutdatedTime(isEditing: boolean, updateTime: number | undefined): number | undefined {
  const [startTime, setStartTime] = useState(updateTime);
  if (!isEditing && startTime !== updateTime) setStartTime(updateTime);
  return startTime === updateTime ? undefined : (startTime ?? 0);
}
