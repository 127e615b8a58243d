import { afterEach, expect, test, vi } from 'vitest';
import { createGlobalModelId } from './createGlobalModelId';

afterEach(() => vi.restoreAllMocks());

test('IDs are unique and have the format that the service accepts', () => {
  expect(createGlobalModelId()).toMatch(/^[\w-]{24}$/);
  expect(createGlobalModelId('uuid4')).toMatch(
    /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/,
  );
  expect(new Set(Array.from({ length: 1000 }, () => createGlobalModelId())).size).toBe(1000);
});

test('maps each random byte to a character by its low six bits', () => {
  vi.spyOn(crypto, 'getRandomValues').mockImplementation((bytes) => {
    (bytes as unknown as Uint8Array).set([0, 25, 26, 52, 62, 63, 64, 255]);
    return bytes;
  });
  expect(createGlobalModelId().slice(0, 8)).toBe('AZa0-_A_');
});
