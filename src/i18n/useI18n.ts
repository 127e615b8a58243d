import type { MomentInput } from 'moment';
import { createContext, type ReactNode, useContext } from 'react';
import type { MomentParams } from './formatting/createI18nMomentParams';
import type { Direction } from './locale/getLocaleDirection';
import type { LocaleData } from './locale/LocaleData';
import type { MessageId } from './MessageId';

export type MessageValues = Record<
  string,
  string | number | boolean | null | undefined | ((text: string) => string)
>;

/** React nodes for placeholders and, for each tag, a function that renders the tag's content. */
export type RichMessageValues = Record<string, ReactNode | ((text: ReactNode) => ReactNode)>;

export interface I18nFormats {
  formatMessage(id: MessageId, values?: MessageValues): string;
  formatMessage(id: MessageId, values: RichMessageValues): ReactNode;
  formatList(items: readonly string[], options?: Intl.ListFormatOptions): string;
  formatList(items: readonly ReactNode[], options?: Intl.ListFormatOptions): ReactNode;
  formatNumber(value: number, options?: Intl.NumberFormatOptions): string;
  /** `currency` is an ISO 4217 code. */
  formatPrice(amount: number, currency: string): string;
  /** Formats a date numerically. The result follows the user's settings but not the language. */
  formatDate(date: Date | number, options?: { hasTime?: boolean }): string;
  /** Formats a date in the user's language. `pattern` is one of `momentParams` or another moment format string. */
  formatDateAs(date: MomentInput, pattern: string): string;
  locale: LocaleData['locale'];
  direction: Direction;
  /** The moment format strings for the user's language and settings. */
  momentParams: MomentParams;
}

export const I18nFormatsContext = createContext<I18nFormats | null>(null);

export function useI18n(): I18nFormats {
  const formats = useContext(I18nFormatsContext);
  if (!formats) throw new Error('useI18n(): there is no I18nProvider above this component');
  return formats;
}
