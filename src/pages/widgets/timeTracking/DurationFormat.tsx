import { useI18n } from '../../../i18n/useI18n';

/** Shows a duration in whole hours, minutes and seconds, such as "1h 2m 5s". */
export function DurationFormat({ seconds }: { seconds: number }) {
  const { formatNumber } = useI18n();
  const total = Math.floor(seconds);
  const format = (value: number, unit: string) =>
    formatNumber(value, { style: 'unit', unit, unitDisplay: 'narrow' });
  return (
    <span className="DurationFormat">
      {format(Math.floor(total / 3600), 'hour')} {format(Math.floor(total / 60) % 60, 'minute')}{' '}
      {format(total % 60, 'second')}
    </span>
  );
}
