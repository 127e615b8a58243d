import { decodeMessage, MCS_VERSION, McsTag } from './pushProtocol';

/** Some servers still report this version. */
const LEGACY_MCS_VERSION = 38;
const MAX_SIZE_BYTES = 5;

export interface McsMessage {
  tag: McsTag;
  object: object;
}

/** Splits the bytes of one connection into messages. The stream starts with a version byte. */
export class Parser {
  private _buffer = Buffer.alloc(0);
  private _hasVersion = false;

  /** Yields the messages that `data` completes. After it throws, the rest of the stream can't be read. */
  *read(data: Uint8Array): Generator<McsMessage> {
    this._buffer = Buffer.concat([this._buffer, data]);
    if (!this._hasVersion && this._buffer.length > 0) this._takeVersion();
    for (let message = this._takeMessage(); message; message = this._takeMessage()) yield message;
  }

  private _takeVersion(): void {
    const version = this._buffer.readInt8(0);
    if (version < MCS_VERSION && version !== LEGACY_MCS_VERSION)
      throw new Error(`Got wrong version: ${version}`);
    this._buffer = this._buffer.subarray(1);
    this._hasVersion = true;
  }

  private _takeMessage(): McsMessage | undefined {
    const [tag] = this._buffer;
    if (tag === undefined) return undefined;
    const name = McsTag[tag] as keyof typeof McsTag | undefined;
    if (!name) throw new Error('Unknown tag');
    const body = this._findBody();
    if (!body || this._buffer.length < body.end) return undefined;
    const bytes = this._buffer.subarray(body.start, body.end);
    this._buffer = this._buffer.subarray(body.end);
    return { tag, object: bytes.length === 0 ? {} : decodeMessage(name, bytes) };
  }

  /** Reads the varint size after the tag. Returns undefined while it is incomplete. */
  private _findBody(): { start: number; end: number } | undefined {
    let size = 0;
    for (let index = 0; index < MAX_SIZE_BYTES; index++) {
      const byte = this._buffer[1 + index];
      if (byte === undefined) return undefined;
      size += (byte & 0x7f) * 128 ** index;
      if (byte < 0x80) return { start: index + 2, end: index + 2 + size };
    }
    throw new Error('The message size is too long');
  }
}
