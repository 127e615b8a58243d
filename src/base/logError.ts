export type LogLevel = 'error' | 'info' | 'log' | 'debug';

const levels: ReadonlySet<string> = new Set<LogLevel>(['error', 'info', 'log', 'debug']);

function describe(value: unknown): string {
  if (value instanceof Error) return `${value.message}\n${value.stack}`;
  if (typeof value === 'object' && value !== null) {
    try {
      return JSON.stringify(value);
    } catch {
      // A cycle.
    }
  }
  return String(value);
}

/** Writes nothing at a level that it doesn't know. */
export function log(level: LogLevel, text: string): void {
  if (levels.has(level)) console[level](text);
}

export function logError(value: unknown, source?: string, level: LogLevel = 'error'): void {
  log(level, (source === undefined ? '' : `(${source}): `) + describe(value));
}

/** For use as a failure callback. */
export function logErrorBound(source?: string, level?: LogLevel): (value: unknown) => void {
  return (value) => logError(value, source, level);
}

logError.bound = logErrorBound;
