import { openAsBlob } from 'node:fs';
import { hasPdfSignature } from '../../base/hasPdfSignature';
import { withoutControlCharacters } from '../../base/withoutControlCharacters';
import type { StoredFile } from './FileStore';

/**
 * The types in which a browser runs no script. All others are served as downloads. The pattern for audio and
 * video excludes "+", because every type that ends in "+xml" can contain scripts.
 */
const INLINE_TYPES =
  /^(image\/(png|jpe?g|gif|webp|avif|bmp)|(audio|video)\/[\w.-]+|text\/plain|application\/json)$/;

/**
 * A script element runs these types even from a download. The pages' policy can't prevent that: it allows other
 * paths of this origin, and ignores the path after a redirect.
 */
const SCRIPT_TYPES = /(java|ecma|j|live)script/;

/** The uploader chooses a file's name and type, so neither is trusted. */
export async function getFileHeaders({ name, mimeType, path }: StoredFile): Promise<Record<string, string>> {
  // Other parameters are dropped, because browsers read a second type from "image/png;a=b,text/html".
  const [claimedType = '', ...parameters] = mimeType.toLowerCase().split(/; */);
  const type = SCRIPT_TYPES.test(claimedType) ? 'application/octet-stream' : claimedType;
  const charset = parameters.find((parameter) => /^charset=[\w-]+$/.test(parameter));
  const isInline =
    type === 'application/pdf' ? hasPdfSignature(await readStart(path)) : INLINE_TYPES.test(type);
  const fileName = encodeURIComponent(withoutControlCharacters(name));
  return {
    'Content-Type': charset ? `${type}; ${charset}` : type,
    'Content-Disposition': `${isInline ? 'inline' : 'attachment'}; filename*=UTF-8''${fileName}`,
    'X-Content-Type-Options': 'nosniff',
  };
}

async function readStart(path: string): Promise<ArrayBuffer> {
  const file = await openAsBlob(path);
  return file.slice(0, 1024).arrayBuffer();
}
