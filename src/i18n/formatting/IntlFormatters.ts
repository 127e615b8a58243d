import type { Formatters } from 'intl-messageformat';

/** The library's own declaration is ahead of TypeScript's. */
type MessageNumberOptions = Parameters<Formatters['getNumberFormat']>[1];

/** The platform's formatters. Each is made once: that takes longer than a hundred uses. */
export class IntlFormatters implements Formatters {
  private readonly _made = new Map<string, unknown>();

  getNumberFormat(
    locale: Intl.LocalesArgument,
    options?: Intl.NumberFormatOptions | MessageNumberOptions,
  ): Intl.NumberFormat {
    return this._once(
      'number',
      options,
      () => new Intl.NumberFormat(locale, options as Intl.NumberFormatOptions),
    );
  }

  getDateTimeFormat(locale: Intl.LocalesArgument, options?: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
    return this._once('date', options, () => new Intl.DateTimeFormat(locale, options));
  }

  getPluralRules(locale: Intl.LocalesArgument, options?: Intl.PluralRulesOptions): Intl.PluralRules {
    return this._once('plural', options, () => new Intl.PluralRules(locale, options));
  }

  getListFormat(locale: Intl.LocalesArgument, options?: Intl.ListFormatOptions): Intl.ListFormat {
    return this._once('list', options, () => new Intl.ListFormat(locale, options));
  }

  private _once<T>(kind: string, options: object | undefined, create: () => T): T {
    const key = options ? kind + JSON.stringify(options) : kind;
    let formatter = this._made.get(key) as T | undefined;
    if (!formatter) {
      formatter = create();
      this._made.set(key, formatter);
    }
    return formatter;
  }
}
