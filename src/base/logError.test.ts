/*
 * Checks the exact text that reaches the console for different values, sources and levels, with
 * spies in place of the console methods.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { type LogLevel, logError } from './logError';

/**
 * A fixed stack keeps the expected output independent of where the test runs.
 */
const error = Object.assign(new Error('broken'), { stack: 'at work' });
const cycle: { self?: unknown } = {};
// The cycle makes `JSON.stringify` throw, which leads to the `String` fallback.
cycle.self = cycle;

afterEach(() => vi.restoreAllMocks());

// An empty source still prints "()", because only undefined drops the prefix.
test.each<[unknown, string | undefined, LogLevel, string]>([
  ['text', undefined, 'error', 'text'],
  ['text', '', 'log', '(): text'],
  [error, 'Board#open()', 'error', '(Board#open()): broken\nat work'],
  [{ a: 1 }, 'here', 'info', '(here): {"a":1}'],
  [cycle, undefined, 'debug', '[object Object]'],
  [null, undefined, 'error', 'null'],
  ['a\u001b[2J\r\u009b\u202e\n\tb', undefined, 'error', 'a[2J\n\tb'],
])('formats %s with source %s and level %s', (value, source, level, expected) => {
  const written = vi.spyOn(console, level).mockReturnValue();
  logError.bound(source, level)(value);
  expect(written.mock.calls).toEqual([[expected]]);
});

test('logs nothing for an unknown level', () => {
  const written = vi.spyOn(console, 'error').mockReturnValue();
  logError('text', 'here', 'loud' as LogLevel);
  expect(written).not.toHaveBeenCalled();
});
