import { mapValues } from 'es-toolkit';
import { createElement, Fragment, type ReactNode } from 'react';
import { UserSettingsRecordDateFormat } from '../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../model/enums/UserSettingsRecordTimeFormat';
import {
  type FormatSettings,
  resolveFormatSettings,
  type StoredFormatSettings,
} from '../formatSettings/resolveFormatSettings';
import { getLocaleDirection } from '../locale/getLocaleDirection';
import type { LocaleData } from '../locale/LocaleData';
import type { MessageId } from '../MessageId';
import type { I18nFormats, RichMessageValues } from '../useI18n';
import { createI18nMomentParams } from './createI18nMomentParams';
import { formatDateAs } from './formatDateAs';
import { IntlFormatters } from './IntlFormatters';
import { MessageFormatter } from './MessageFormatter';

/** Creates the value that `useI18n` returns, for one language and one user's settings. */
export function createI18nFormats({
  locale,
  messages,
  timeFormatters,
  ...stored
}: LocaleData & StoredFormatSettings): I18nFormats {
  const formatters = new IntlFormatters();
  const messageFormatter = new MessageFormatter(locale, messages, formatters);
  const settings = resolveFormatSettings(stored);
  const datePattern = getDatePattern(settings);
  const dateTimePattern = `${datePattern} ${getTimePattern(settings)}`;

  function formatMessage(id: MessageId, values?: RichMessageValues): ReactNode {
    return joinParts(messageFormatter.format<ReactNode>(id, values && mapValues(values, joinTagContent)));
  }

  function formatList(items: readonly ReactNode[], options?: Intl.ListFormatOptions): ReactNode {
    // `Intl.ListFormat` only accepts strings, so an index takes the place of every other item. It must get the texts
    // themselves, because the word before the last one can depend on it, as in the Spanish "Ana e Ida".
    const texts = items.map((item, index) => (typeof item === 'string' ? item : String(index)));
    const remaining = items.values();
    const parts = formatters.getListFormat(locale, options).formatToParts(texts);
    return joinParts(parts.map(({ type, value }) => (type === 'element' ? remaining.next().value : value)));
  }

  return {
    // The casts are safe: these functions return a string when all their inputs are strings.
    formatMessage: formatMessage as I18nFormats['formatMessage'],
    formatList: formatList as I18nFormats['formatList'],
    formatNumber: (value, options) => formatters.getNumberFormat(locale, options).format(value),
    formatPrice: (amount, currency) =>
      formatters
        .getNumberFormat(locale, { style: 'currency', currency, maximumFractionDigits: 2 })
        .format(amount),
    formatDate: (date, { hasTime = true } = {}) =>
      formatDateAs(date, hasTime ? dateTimePattern : datePattern, 'en'),
    formatDateAs: (date, pattern) => formatDateAs(date, pattern, locale),
    locale,
    direction: getLocaleDirection(locale),
    momentParams: createI18nMomentParams({ ...settings, formatters: timeFormatters }),
  };
}

function joinTagContent(value: RichMessageValues[string]) {
  return typeof value === 'function' ? (parts: ReactNode[]) => value(joinParts(parts)) : value;
}

/** Passes the parts as separate children, because React would require keys for an array. */
function joinParts(parts: ReactNode): ReactNode {
  if (!Array.isArray(parts)) return parts;
  return parts.every((part) => typeof part === 'string')
    ? parts.join('')
    : createElement(Fragment, null, ...parts);
}

function getDatePattern({ dateFormat }: FormatSettings): string {
  return dateFormat === UserSettingsRecordDateFormat.DD_MM_YY ? 'DD.MM.YYYY' : 'MM.DD.YYYY';
}

function getTimePattern({ timeFormat }: FormatSettings): string {
  return timeFormat === UserSettingsRecordTimeFormat.CLOCK_12 ? 'hh:mmA' : 'HH:mm';
}
