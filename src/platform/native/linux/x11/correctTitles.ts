import { TitleCorrector } from './TitleCorrector';
import { XConnection } from './XConnection';

// The entry point of the thread that corrects the titles of Chromium's windows.

XConnection.connect().then(TitleCorrector.create, () => {
  // Chromium can't open a window on this display either, and the main thread says so.
});
