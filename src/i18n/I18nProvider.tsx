import { DirectionProvider } from '@base-ui/react/direction-provider';
import { type ReactNode, useEffect, useLayoutEffect, useMemo } from 'react';
import type { StoredFormatSettings } from './formatSettings/resolveFormatSettings';
import { createI18nFormats } from './formatting/createI18nFormats';
import type { LocaleData } from './locale/LocaleData';
import { I18nFormatsContext } from './useI18n';
import type { VelmoI18n } from './VelmoI18n';

interface I18nProviderProps extends LocaleData, StoredFormatSettings {
  /** If given, this instance is updated whenever the language or the format settings change. */
  i18n?: VelmoI18n | undefined;
  children?: ReactNode;
}

/**
 * Provides the language and the user's date and time settings to `useI18n`, and sets the document's language
 * and text direction.
 */
export function I18nProvider({
  locale,
  messages,
  timeFormatters,
  dateFormat,
  timeFormat,
  weekStartDay,
  i18n,
  children,
}: I18nProviderProps) {
  const settings = useMemo(
    () => ({ locale, messages, timeFormatters, dateFormat, timeFormat, weekStartDay }),
    [locale, messages, timeFormatters, dateFormat, timeFormat, weekStartDay],
  );
  const formats = useMemo(() => createI18nFormats(settings), [settings]);
  const { direction } = formats;

  useEffect(() => i18n?.set(settings), [i18n, settings]);

  useLayoutEffect(() => {
    document.documentElement.lang = locale;
  }, [locale]);

  useLayoutEffect(() => {
    document.documentElement.dir = direction;
    document.body.classList.add(direction);
    return () => document.body.classList.remove(direction);
  }, [direction]);

  return (
    <I18nFormatsContext value={formats}>
      <DirectionProvider direction={direction}>{children}</DirectionProvider>
    </I18nFormatsContext>
  );
}
