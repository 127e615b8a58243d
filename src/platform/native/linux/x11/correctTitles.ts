import { TitleCorrector } from './TitleCorrector';
import { XConnection } from './XConnection';

// The entry point of a thread of its own, because the main thread is busy loading while the first window opens.

// Without a display, Chromium fails too and the main thread reports that.
XConnection.connect().then(
  (connection) => TitleCorrector.create(connection),
  () => {},
);
