import { beforeEach } from 'vitest';
import { commands } from 'vitest/browser';

declare module 'vitest/browser' {
  interface BrowserCommands {
    movePointerAway: () => Promise<void>;
  }
}

// The pointer stays where the last test of any file left it, and would hover over whatever appears there.
beforeEach(() => commands.movePointerAway());
