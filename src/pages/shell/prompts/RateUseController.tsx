import { isBefore, subMonths, subWeeks } from 'date-fns';
import { useAtomValue } from 'jotai';
import { useEffect } from 'react';
import { userSelectors } from '../../data/account/userSelectors';
import { useMacStoreRateUsLastInvocationTimestamp } from '../../data/settings/userSettingsKeys';
import { useStartObjects } from '../start/StartObjectsContext';

/** Asks for a rating a week after signing up and then every four months, if the build comes from a store. */
export function RateUseController(): null {
  const { rateUs } = useStartObjects();
  const creationDate = useAtomValue(userSelectors.currentUser)?.creationDate;
  const [lastTime, setLastTime] = useMacStoreRateUsLastInvocationTimestamp();
  const isDue = lastTime
    ? isBefore(lastTime, subMonths(Date.now(), 4))
    : !!creationDate && isBefore(creationDate, subWeeks(Date.now(), 1));
  useEffect(() => {
    if (!rateUs || !isDue) return;
    rateUs();
    setLastTime(Date.now());
  }, [rateUs, isDue, setLastTime]);
  return null;
}
