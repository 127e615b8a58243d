import { atom } from 'jotai';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';

const MINUTE = 60_000;

/**
 * The system's time zone, for atoms whose values contain local days. The browser has no event for a new time zone, so
 * this atom compares it every minute and whenever the window returns, as when a laptop is opened after a flight.
 */
export const systemTimeZoneState = atom(getSystemTimeZone());

systemTimeZoneState.onMount = (setTimeZone) => {
  const update = () => setTimeZone(getSystemTimeZone());
  update();
  const timer = setInterval(update, MINUTE);
  window.addEventListener('focus', update);
  document.addEventListener('visibilitychange', update);
  return () => {
    clearInterval(timer);
    window.removeEventListener('focus', update);
    document.removeEventListener('visibilitychange', update);
  };
};
