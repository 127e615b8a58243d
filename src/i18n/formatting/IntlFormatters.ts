/*
 * Hands out `Intl` formatters for numbers, dates, plurals and lists, building each one on first
 * use and returning the same instance afterwards. The four public methods only choose a kind and a
 * constructor, while the lookup and storing happen in `_getOrCreate`, over one map that they all
 * share.
 */
import type { Formatters } from 'intl-messageformat';

/** intl-messageformat declares newer number format options than TypeScript's `Intl` types do. */
type MessageNumberOptions = Parameters<Formatters['getNumberFormat']>[1];

/**
 * Caches the `Intl` formatters of one locale. Creating a formatter costs more than using it a hundred times.
 */
export class IntlFormatters implements Formatters {
  private readonly _cache = new Map<string, unknown>();

  getNumberFormat(
    locale: Intl.LocalesArgument,
    options?: Intl.NumberFormatOptions | MessageNumberOptions,
  ): Intl.NumberFormat {
    return this._getOrCreate(
      'number',
      options,
      () => new Intl.NumberFormat(locale, options as Intl.NumberFormatOptions),
    );
  }

  getDateTimeFormat(locale: Intl.LocalesArgument, options?: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
    return this._getOrCreate('date', options, () => new Intl.DateTimeFormat(locale, options));
  }

  getPluralRules(locale: Intl.LocalesArgument, options?: Intl.PluralRulesOptions): Intl.PluralRules {
    return this._getOrCreate('plural', options, () => new Intl.PluralRules(locale, options));
  }

  getListFormat(locale: Intl.LocalesArgument, options?: Intl.ListFormatOptions): Intl.ListFormat {
    return this._getOrCreate('list', options, () => new Intl.ListFormat(locale, options));
  }

  private _getOrCreate<T>(kind: string, options: object | undefined, create: () => T): T {
    // The kind keeps equal options of different formatters apart, as in
    // `number{"style":"currency"}`. The locale is not in the key, so one instance must be given
    // the same locale on each call.
    const key = options ? kind + JSON.stringify(options) : kind;
    let formatter = this._cache.get(key) as T | undefined;
    if (!formatter) {
      formatter = create();
      this._cache.set(key, formatter);
    }
    return formatter;
  }
}
