import type { PageChannel } from '../base/PageChannel';

/**
 * Sends several blocking reads as one, because the page waits for each response. The first `read` of each message
 * returns the value that was read here.
 */
export function readAhead(channel: PageChannel, messages: readonly string[]): PageChannel {
  const values = new Map(channel.readAll(messages).map((value, index) => [messages[index], value]));
  return {
    platform: channel.platform,
    osVersion: channel.osVersion,
    read(message, ...parameters) {
      if (!values.has(message) || parameters.length > 0) return channel.read(message, ...parameters);
      const value = values.get(message);
      values.delete(message);
      return value;
    },
    readAll: (list) => channel.readAll(list),
    load: (message, ...parameters) => channel.load(message, ...parameters),
    send: (message, ...parameters) => channel.send(message, ...parameters),
    request: (message, ...parameters) => channel.request(message, ...parameters),
    on: (message, listener) => channel.on(message, listener),
  };
}
