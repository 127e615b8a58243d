import type { EventEmitter } from 'node:events';
import type { Socket } from 'node:net';

// The package's own declarations leave out its low-level connection.
declare module '@homebridge/dbus-native' {
  export interface Message {
    type: number;
    serial: number;
    replySerial?: number;
    sender?: string;
    destination?: string | undefined;
    path?: string;
    interface?: string;
    member?: string;
    errorName?: string;
    signature?: string;
    body?: unknown[];
  }

  export interface Connection extends EventEmitter {
    /** Throws if the body doesn't match the signature. */
    message(message: Message): void;
    end(): void;
  }

  export function createConnection(options: { stream: Socket }): Connection;
}
