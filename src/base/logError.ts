import { toPrintableLines } from './withoutControlCharacters';

export type LogLevel = 'error' | 'info' | 'log' | 'debug';

const levels: ReadonlySet<string> = new Set<LogLevel>(['error', 'info', 'log', 'debug']);

function describe(value: unknown): string {
  if (value instanceof Error) return `${value.message}\n${value.stack}`;
  if (typeof value === 'object' && value !== null) {
    try {
      return JSON.stringify(value);
    } catch {
      // The object has a circular reference, so fall back to `String`.
    }
  }
  return String(value);
}

/** Ignores unknown levels. */
export function log(level: LogLevel, text: string): void {
  if (levels.has(level)) console[level](toPrintableLines(text));
}

export function logError(value: unknown, source?: string, level: LogLevel = 'error'): void {
  log(level, (source === undefined ? '' : `(${source}): `) + describe(value));
}

/** Returns a logger that can be passed to `catch`. */
export function logErrorBound(source?: string, level?: LogLevel): (value: unknown) => void {
  return (value) => logError(value, source, level);
}

logError.bound = logErrorBound;
