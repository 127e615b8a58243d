// biome-ignore lint/style/noRestrictedImports: formats a relative time
import moment from 'moment';
import { type ComponentProps, useMemo } from 'react';
import { useI18n } from '../../../../i18n/useI18n';

/** Shows a wall clock time relative to today, such as "Tomorrow at 9:00". A time zone in the text is ignored. */
export function RelativeDate({ dateTime, ...rest }: ComponentProps<'time'> & { dateTime: string }) {
  const { locale, momentParams } = useI18n();
  const { dateShort } = momentParams;
  const text = useMemo(
    () => moment(dateTime.replace('Z', '')).locale(locale).calendar({ sameElse: dateShort }),
    [dateTime, locale, dateShort],
  );
  return (
    <time {...rest} dateTime={dateTime}>
      {text}
    </time>
  );
}
