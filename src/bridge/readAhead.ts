import type { PageChannel } from '../base/PageChannel';

/**
 * Sends several blocking reads as one, because the page waits for each response. The first `read` of each message
 * returns the value that was read here.
 */
export function readAhead(channel: PageChannel, messages: readonly string[]): PageChannel {
  const values = new Map(channel.readAll(messages).map((value, index) => [messages[index], value]));
  const read: PageChannel['read'] = (message, ...parameters) => {
    if (!values.has(message) || parameters.length > 0) return channel.read(message, ...parameters);
    const value = values.get(message);
    values.delete(message);
    return value;
  };
  // An object that inherits from the channel would keep the state that the channel's methods set to itself.
  return {
    platform: channel.platform,
    osVersion: channel.osVersion,
    send: (...message) => channel.send(...message),
    read,
    readAll: (names) => channel.readAll(names),
    request: (...message) => channel.request(...message),
    on: (...subscription) => channel.on(...subscription),
  };
}
