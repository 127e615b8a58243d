import { encodePlainData } from './plainData';

/**
 * A value that has been encoded ahead of time, in base64 because that is how a response's body reaches Chromium. It
 * consists of pieces, since joining megabytes takes longer than sending them. Each piece stands for a multiple of three
 * bytes, so that their base64 can be sent one after another.
 */
export class EncodedData {
  static of(value: unknown): EncodedData {
    return value instanceof EncodedData ? value : new EncodedData([toBase64(encodePlainData(value))]);
  }

  static fromList(values: readonly unknown[]): EncodedData {
    const items = values.flatMap((value, index) => [
      ...(index === 0 ? [] : [COMMA]),
      ...EncodedData.of(value).pieces,
    ]);
    return new EncodedData([LIST_START, ...items, LIST_END]);
  }

  /** Joins lists into one. */
  static fromLists(lists: readonly EncodedData[]): EncodedData {
    return new EncodedData([PARTS_START, ...EncodedData.fromList(lists).pieces, OBJECT_END]);
  }

  static fromObject(values: Readonly<Record<string, unknown>>): EncodedData {
    const members = Object.entries(values).flatMap(([key, value], index) => [
      toBase64(`${index === 0 ? '{' : ','}${JSON.stringify(key)}:`),
      ...EncodedData.of(value).pieces,
    ]);
    return new EncodedData([...members, OBJECT_END]);
  }

  constructor(readonly pieces: readonly Buffer[]) {}

  toText(): string {
    return Buffer.from(Buffer.concat(this.pieces).toString(), 'base64').toString();
  }
}

/** Returns the base64 of a JSON text, followed by spaces. */
function toBase64(json: string): Buffer {
  const escaped = json.replace(
    /[\u0080-\uffff]/g,
    (character) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );
  // Chromium decodes plain ASCII much faster, but a text in another script would become several times longer.
  const text = escaped.length < json.length * 1.2 ? escaped : json;
  const padding = ' '.repeat((3 - (Buffer.byteLength(text) % 3)) % 3);
  return Buffer.from(Buffer.from(text + padding).toString('base64'), 'latin1');
}

const COMMA = toBase64(',');
const LIST_START = toBase64('[');
const LIST_END = toBase64(']');
const OBJECT_END = toBase64('}');
const PARTS_START = toBase64('{"$":"parts","values":');
