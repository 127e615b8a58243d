/*
 * Checks in a real browser that key presses reach the elements around the player once its timeline
 * has been clicked. The recording is built in memory, so the test needs no media file.
 */
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { MediaPlayer } from './MediaPlayer';

afterEach(cleanup);

/** Creates a WAV file with ten seconds of silence. */
function createRecording(): string {
  const rate = 8000;
  const samples = new Uint8Array(10 * rate).fill(128);
  // Each number fills 32 bits, so two 16-bit fields of the WAV format share one: PCM with one
  // channel, then one byte per sample with 8 bits.
  const format = [1 | (1 << 16), rate, rate, 1 | (8 << 16)];
  const header = [16, ...format];
  const parts = ['RIFF', [36 + samples.length], 'WAVEfmt ', header, 'data', [samples.length], samples];
  const bytes = parts.map((part) => (Array.isArray(part) ? new Uint32Array(part) : part));
  return URL.createObjectURL(new Blob(bytes, { type: 'audio/wav' }));
}

test('the page still receives Escape after a click on the timeline', async () => {
  const keys: string[] = [];
  const { container } = render(
    // biome-ignore lint/a11y/noStaticElementInteractions: Stands for the dialog around the player.
    <div onKeyDown={({ key }) => keys.push(key)}>
      <MediaPlayer kind="audio" src={createRecording()} />
    </div>,
  );
  const player = container.querySelector('audio') as HTMLAudioElement;
  await expect.poll(() => player.duration).toBe(10);
  await userEvent.click(player);
  const pressEscape = async () => {
    await userEvent.keyboard('{Escape}');
    return keys;
  };
  // The focus moves only after the player has handled the click, so Escape is pressed again until
  // one press arrives.
  await expect.poll(pressEscape, { timeout: 5000 }).toContain('Escape');
});
