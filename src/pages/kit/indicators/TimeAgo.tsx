// biome-ignore lint/style/noRestrictedImports: formats a relative time
import moment, { type MomentInput } from 'moment';
import { useMemo } from 'react';
import { type I18nFormats, useI18n } from '../../../i18n/useI18n';
import { useNow2 } from '../hooks/useNow2';
import { TooltipSmallInfo } from '../tooltips/TooltipSmallInfo';

const REFRESH_INTERVAL = 5000;
const MINUTE = 60_000;

interface TimeAgoProps {
  date: MomentInput;
  className?: string | undefined;
  /** Shows the exact date and time on hover. */
  showTooltip?: boolean | undefined;
}

function formatTimeAgo(date: MomentInput, now: number, { locale, formatMessage }: I18nFormats): string {
  const isJustNow = now - moment(date).valueOf() < MINUTE;
  return isJustNow ? formatMessage('_.time.just-now') : moment(date).locale(locale).from(now);
}

/** Shows a relative time such as "5 minutes ago" and keeps it up to date. */
export function TimeAgo({ date, className, showTooltip = true }: TimeAgoProps) {
  const i18n = useI18n();
  const now = useNow2(REFRESH_INTERVAL);
  const minute = Math.floor(now / MINUTE);
  // biome-ignore lint/correctness/useExhaustiveDependencies: recompute once a minute, not on every tick
  const text = useMemo(() => formatTimeAgo(date, now, i18n), [date, minute, i18n]);
  const time = (
    <time className={className} dateTime={moment(date).toISOString()}>
      {text}
    </time>
  );
  if (!showTooltip) return time;
  const { formatDateAs, momentParams } = i18n;
  const exact = formatDateAs(date, `${momentParams.date} ${momentParams.time}`);
  return (
    <TooltipSmallInfo as="span" text={exact}>
      {time}
    </TooltipSmallInfo>
  );
}
