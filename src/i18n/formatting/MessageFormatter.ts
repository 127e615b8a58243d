import { IntlMessageFormat } from 'intl-messageformat';
import { logError } from '../../base/logError';
import { loadedStrings } from '../locale/loadedStrings';
import type { MessageId, Messages } from '../MessageId';
import type { IntlFormatters } from './IntlFormatters';

/** An argument of a message: a value for a placeholder, or a function for a tag. */
export type MessageArgument<Rich> =
  string | number | boolean | null | undefined | Rich | ((parts: (string | Rich)[]) => string | Rich);

export type FormattedParts<Rich> = string | Rich | (string | Rich)[];

/** Formats the messages of one language and caches each parsed message. */
export class MessageFormatter {
  private readonly _parsed = new Map<MessageId, string | IntlMessageFormat>();
  private readonly _reported = new Set<MessageId>();

  constructor(
    private readonly _locale: string,
    private readonly _messages: Partial<Messages>,
    private readonly _formatters: IntlFormatters,
  ) {}

  /**
   * Logs an invalid translation and falls back to English, because throwing during a render would take the
   * whole screen down.
   */
  format<Rich = never>(id: MessageId, values?: Record<string, MessageArgument<Rich>>): FormattedParts<Rich> {
    try {
      const message = this._parse(id);
      return typeof message === 'string' ? message : message.format<Rich>(values);
    } catch (error) {
      this._report(id, error);
      return formatEnglish(id, values);
    }
  }

  private _parse(id: MessageId): string | IntlMessageFormat {
    let message = this._parsed.get(id);
    if (message === undefined) {
      message = this._messages[id] ?? loadedStrings[id];
      if (message === undefined) throw new Error(`Unknown message ID "${id}"`);
      // Most messages are plain text and can skip the slow parser.
      if (/['{<]/.test(message)) {
        message = new IntlMessageFormat(message, this._locale, undefined, { formatters: this._formatters });
      }
      this._parsed.set(id, message);
    }
    return message;
  }

  private _report(id: MessageId, error: unknown): void {
    if (this._reported.has(id)) return;
    this._reported.add(id);
    logError(error, `MessageFormatter#format(${id}, ${this._locale})`);
  }
}

function formatEnglish<Rich>(
  id: MessageId,
  values: Record<string, MessageArgument<Rich>> | undefined,
): FormattedParts<Rich> {
  const text = loadedStrings[id] ?? id;
  try {
    return new IntlMessageFormat(text, 'en').format<Rich>(values);
  } catch {
    // English failed too, so the caller omitted a value. The error has already been logged.
    return text;
  }
}
