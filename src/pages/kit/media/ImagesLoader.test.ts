/*
 * Tests the sharing, timeout and retry rules of `ImagesLoader` without a network. A stub replaces
 * the global `Image` and records each decoding, so that a test decides when it succeeds or fails,
 * and the number of records shows how many images were requested.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ImagesLoader } from './ImagesLoader';

interface Decoding {
  resolve: () => void;
  reject: (error: Error) => void;
}

/** One entry per created image, in creation order. */
let decodings: Decoding[] = [];

class TestImage {
  src = '';

  /**
   * Stays pending until the test settles it through `decodings`.
   */
  decode(): Promise<void> {
    return new Promise((resolve, reject) => decodings.push({ resolve, reject }));
  }
}

beforeEach(() => {
  decodings = [];
  vi.useFakeTimers();
  vi.stubGlobal('Image', TestImage);
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('concurrent loads share one request, and only reload() fetches a loaded image again', async () => {
  const loader = new ImagesLoader();
  const loading = loader.reload('a.png');
  expect(loader.reload('a.png')).toBe(loading);
  decodings[0]?.resolve();
  await loading;
  await loader.load('a.png');
  expect(decodings).toHaveLength(1);

  // The first request has ended, so there is none to share, and `reload()` doesn't ask whether the
  // image is loaded.
  loader.reload('a.png');
  expect(decodings).toHaveLength(2);
});

test('rejects on timeout, but caches the image if it loads later', async () => {
  const loader = new ImagesLoader();
  // The expectation is attached before the clock advances, so that the rejection is already
  // handled when it occurs.
  const late = expect(loader.load('a.png', 50)).rejects.toThrow('timeout');
  await vi.advanceTimersByTimeAsync(50);
  await late;
  expect(loader.isLoaded('a.png')).toBe(false);

  decodings[0]?.resolve();
  await vi.runAllTimersAsync();
  expect(loader.isLoaded('a.png')).toBe(true);
});

test('a failed image can be loaded again', async () => {
  const loader = new ImagesLoader();
  const broken = expect(loader.load('a.png')).rejects.toThrow('broken');
  decodings[0]?.reject(new Error('broken'));
  await broken;
  loader.load('a.png');
  expect(decodings).toHaveLength(2);
});
