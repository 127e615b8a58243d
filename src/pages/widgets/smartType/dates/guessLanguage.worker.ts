/*
 * Answers each message with one language code, outside the page's thread.
 */
import { guessLanguage } from './guessLanguage';

self.addEventListener('message', ({ data }: MessageEvent<{ text: string; ownLocale: string }>) =>
  self.postMessage(guessLanguage(data.text, data.ownLocale)),
);
