/*
 * Joins React nodes into a list in the current language, passing the remaining props on as
 * `Intl.ListFormat` options.
 */
import type { ReactNode } from 'react';
import { useI18n } from './useI18n';

interface FormattedListProps extends Intl.ListFormatOptions {
  value: readonly ReactNode[];
}

export function FormattedList({ value, ...options }: FormattedListProps) {
  return useI18n().formatList(value, options);
}
