import type { NativeLoginItem } from '../NativeDesktop';
import { deleteUserValue, readUserValue, writeUserText } from './registry';

const RUN_KEY = 'Software\\Microsoft\\Windows\\CurrentVersion\\Run';
const NAME = 'Velmo';

/** Backslashes only need escaping before a quote, which includes the closing one. */
const quote = (parameter: string) => `"${parameter.replace(/(\\*)"/g, '$1$1\\"').replace(/\\+$/, '$&$&')}"`;

/** Starts the application at login through the user's "Run" key in the registry. */
export function createRunEntry(launchCommand: readonly string[]): NativeLoginItem {
  return {
    isEnabled: () => readUserValue(RUN_KEY, NAME) !== undefined,
    setEnabled(isEnabled) {
      if (isEnabled) writeUserText(RUN_KEY, NAME, launchCommand.map(quote).join(' '));
      else deleteUserValue(RUN_KEY, NAME);
    },
  };
}
