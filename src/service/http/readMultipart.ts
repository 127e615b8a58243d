import type { IncomingMessage } from 'node:http';
import type { FileStore, ReceivedFile } from '../files/FileStore';
import { ServiceError } from './ServiceError';

export interface UploadedFile extends ReceivedFile {
  /** Empty if the visitor chose no file. */
  readonly name: string;
  readonly type: string;
}

/** The entries of a multipart form. */
export class MultipartForm {
  constructor(private readonly _entries: readonly (readonly [string, string | UploadedFile])[]) {}

  get files(): UploadedFile[] {
    return this._entries.map(([, value]) => value).filter((value) => typeof value !== 'string');
  }

  getAll(name: string): (string | UploadedFile)[] {
    return this._entries.filter(([entry]) => entry === name).map(([, value]) => value);
  }

  get(name: string): string | UploadedFile | undefined {
    return this.getAll(name)[0];
  }
}

const LINE_END = Buffer.from('\r\n');
const HEADERS_END = Buffer.from('\r\n\r\n');
/** In bytes. */
const MAX_TEXT_SIZE = 1024 * 1024;

/**
 * Reads a multipart form and stores its files while they arrive. Reading the whole body first would block all
 * other requests while a large one is taken apart.
 */
export async function readMultipart(
  request: IncomingMessage,
  files: FileStore,
  maxSize = Number.POSITIVE_INFINITY,
): Promise<MultipartForm> {
  const [, boundary] = /boundary="?([^";]+)/.exec(request.headers['content-type'] ?? '') ?? [];
  if (!boundary) throw malformed();
  const delimiter = Buffer.from(`\r\n--${boundary}`);
  const body = new BodyReader(request[Symbol.asyncIterator](), maxSize);
  const entries: [string, string | UploadedFile][] = [];
  try {
    await readText(body.readUntil(delimiter));
    while ((await body.read(LINE_END.length)).equals(LINE_END)) {
      const headers = await readText(body.readUntil(HEADERS_END));
      const name = findParameter(headers, 'name') ?? '';
      const fileName = findParameter(headers, 'filename');
      const content = body.readUntil(delimiter);
      if (fileName === undefined) {
        entries.push([name, await readText(content)]);
      } else {
        const type = /^content-type: *(.*)$/im.exec(headers)?.[1]?.trim() ?? '';
        entries.push([name, { name: fileName, type, ...(await files.receive(content)) }]);
      }
    }
    return new MultipartForm(entries);
  } catch (error) {
    for (const { path } of new MultipartForm(entries).files) await files.discard(path);
    throw error;
  }
}

/** Browsers escape only these three characters. */
function findParameter(headers: string, name: string): string | undefined {
  const value = new RegExp(`^content-disposition:.*; *${name}="([^"]*)"`, 'im').exec(headers)?.[1];
  return value?.replaceAll('%22', '"').replaceAll('%0D', '\r').replaceAll('%0A', '\n');
}

async function readText(chunks: AsyncIterable<Buffer>): Promise<string> {
  const read: Buffer[] = [];
  let size = 0;
  for await (const chunk of chunks) {
    size += chunk.length;
    if (size > MAX_TEXT_SIZE) throw tooLarge();
    read.push(chunk);
  }
  return Buffer.concat(read).toString();
}

class BodyReader {
  /** The first delimiter has no line before it. */
  private _unread = LINE_END;

  constructor(
    private readonly _chunks: AsyncIterator<Buffer>,
    private _remainingSize: number,
  ) {}

  async read(size: number): Promise<Buffer> {
    while (this._unread.length < size) await this._readMore();
    return this._take(size);
  }

  /** Yields everything before the delimiter, and skips the delimiter itself. */
  async *readUntil(delimiter: Buffer): AsyncGenerator<Buffer> {
    for (;;) {
      const index = this._unread.indexOf(delimiter);
      if (index !== -1) {
        yield this._take(index);
        this._take(delimiter.length);
        return;
      }
      // The end of what has arrived may be the start of the delimiter.
      yield this._take(Math.max(0, this._unread.length - delimiter.length + 1));
      await this._readMore();
    }
  }

  private _take(size: number): Buffer {
    const taken = this._unread.subarray(0, size);
    this._unread = this._unread.subarray(size);
    return taken;
  }

  private async _readMore(): Promise<void> {
    const { done, value } = await this._chunks.next();
    if (done) throw malformed();
    this._remainingSize -= value.length;
    if (this._remainingSize < 0) throw tooLarge();
    this._unread = Buffer.concat([this._unread, value]);
  }
}

function tooLarge(): ServiceError {
  return new ServiceError(413, 'The form is too large');
}

function malformed(): ServiceError {
  return new ServiceError(400, 'The form is malformed');
}
