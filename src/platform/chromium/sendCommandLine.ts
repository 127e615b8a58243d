import { readlink } from 'node:fs/promises';
import { connect } from 'node:net';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';

/**
 * Passes a command line to the Chromium that is using the profile, through the socket that a second launch
 * would use on Linux. This saves the several hundred milliseconds of that launch. Resolves to whether
 * Chromium accepted it.
 */
export async function sendCommandLine(
  profileFolder: string,
  commandLine: readonly string[],
): Promise<boolean> {
  try {
    // The link's own path can be too long for a socket address.
    const socket = connect(await readlink(join(profileFolder, 'SingletonSocket')));
    socket.end(['START', profileFolder, ...commandLine].join('\0'));
    return (await text(socket)) === 'ACK';
  } catch {
    // Chromium is still starting, or it runs in a sandbox whose sockets this process cannot reach.
    return false;
  }
}
