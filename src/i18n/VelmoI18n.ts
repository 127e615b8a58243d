/*
 * Holds the current settings and two objects built from them: a message formatter and a set of
 * moment patterns. The constructor builds both, and `set` rebuilds only the one whose inputs
 * changed. `I18nProvider` calls `set` from an effect when it is given an instance. Text that was
 * already formatted does not change afterwards, so callers must format again.
 */
import { resolveFormatSettings, type StoredFormatSettings } from './formatSettings/resolveFormatSettings';
import { createI18nMomentParams, type MomentParams } from './formatting/createI18nMomentParams';
import { IntlFormatters } from './formatting/IntlFormatters';
import { type MessageArgument, MessageFormatter } from './formatting/MessageFormatter';
import type { LocaleData } from './locale/LocaleData';
import type { MessageId } from './MessageId';

export interface VelmoI18nSettings extends LocaleData, StoredFormatSettings {}

/**
 * Formats messages and provides date patterns outside React, for example for notifications. Components use
 * `useI18n` instead.
 */
export class VelmoI18n {
  private _settings: VelmoI18nSettings;
  private _formatter: MessageFormatter;
  private _momentParams: MomentParams;

  constructor(settings: VelmoI18nSettings) {
    this._settings = settings;
    this._formatter = createFormatter(settings);
    this._momentParams = createMomentParams(settings);
  }

  get locale(): LocaleData['locale'] {
    return this._settings.locale;
  }

  /** Keeps its identity until a setting that affects the patterns changes. */
  get momentParams(): MomentParams {
    return this._momentParams;
  }

  set(settings: VelmoI18nSettings): void {
    const last = this._settings;
    // Compares by identity, so a new `messages` object with equal contents still rebuilds the
    // formatter.
    const differs = (...keys: (keyof VelmoI18nSettings)[]) => keys.some((key) => last[key] !== settings[key]);
    if (differs('locale', 'messages')) this._formatter = createFormatter(settings);
    if (differs('timeFormatters', 'dateFormat', 'timeFormat', 'weekStartDay')) {
      this._momentParams = createMomentParams(settings);
    }
    // Replaced in every case, even if nothing was rebuilt, so that `locale` is current and the
    // next call compares with these settings.
    this._settings = settings;
  }

  formatMessage(id: MessageId, values?: Record<string, MessageArgument<never>>): string {
    // The formatter may return one value or an array of parts. Wrapping and flattening treats both
    // alike: `'a'` stays `a`, and `['a', 'b']` becomes `ab`, without commas.
    return [this._formatter.format(id, values)].flat().join('');
  }
}

function createFormatter({ locale, messages }: VelmoI18nSettings): MessageFormatter {
  return new MessageFormatter(locale, messages, new IntlFormatters());
}

/**
 * Stored settings may be null or unknown, so they are resolved to usable values before the
 * patterns are built.
 */
function createMomentParams(settings: VelmoI18nSettings): MomentParams {
  return createI18nMomentParams({
    ...resolveFormatSettings(settings),
    formatters: settings.timeFormatters,
  });
}
