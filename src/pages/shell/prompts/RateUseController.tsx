import { useAtomValue } from 'jotai';
import moment from 'moment';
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
    ? moment(lastTime).isBefore(moment().subtract(4, 'months'))
    : !!creationDate && moment(creationDate).isBefore(moment().subtract(1, 'week'));
  useEffect(() => {
    if (!rateUs || !isDue) return;
    rateUs();
    setLastTime(Date.now());
  }, [rateUs, isDue, setLastTime]);
  return null;
}
