/*
 * Splits a duration into hours, minutes and seconds and formats each as a narrow unit. For 3725.9,
 * the floor gives 3725, then 1 h, 62 % 60 = 2 min and 5 s. Hours don't wrap into days, so 90,000 s
 * show 25 h.
 */
import { useI18n } from '../../../i18n/useI18n';
import './DurationFormat.css';

/** Shows a duration in whole hours, minutes and seconds, such as "1h 2m 5s". */
export function DurationFormat({ seconds }: { seconds: number }) {
  const { formatNumber } = useI18n();
  const total = Math.floor(seconds);
  const format = (value: number, unit: string) =>
    formatNumber(value, { style: 'unit', unit, unitDisplay: 'narrow' });
  const formatPart = (value: number, unit: string) => (
    <span className={value < 10 ? 'DurationFormat__part--hasOneDigit' : undefined}>
      {format(value, unit)}
    </span>
  );
  return (
    <span className="DurationFormat">
      {format(Math.floor(total / 3600), 'hour')} {formatPart(Math.floor(total / 60) % 60, 'minute')}{' '}
      {formatPart(total % 60, 'second')}
    </span>
  );
}
