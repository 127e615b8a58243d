/*
 * Hands out upload keys, takes in the posted files and streams them back to whoever has the key.
 * The name and type are given when a key is reserved, and the headers for serving are derived from
 * the stored file. Both reading routes end in `read`, so they answer with the same headers and the
 * same 404.
 */
import { createReadStream } from 'node:fs';
import { Readable } from 'node:stream';
import { z } from 'zod';
import type { HttpContext } from '../http/createHttpApp';
import { ErrorCode } from '../http/ErrorCode';
import { notFound, ServiceError } from '../http/ServiceError';
import type { Service } from '../Service';
import { getFileHeaders } from './getFileHeaders';
import { isProgram, toMimeType } from './uploadTypes';

/** An upload takes two requests: the client reserves a key, then posts the file with that key. */
export function addFileRoutes(service: Service): void {
  const { routes, files } = service;

  const UploadQuery = z.object({
    S3ObjectType: z.string().transform(toMimeType),
    S3ObjectName: z.string(),
    UploadType: z.enum(['attachment', 'card_attachment']),
  });
  routes.signedIn('GET', '/me/request_s3_presigned_post', UploadQuery, ({ S3ObjectType, S3ObjectName }) => {
    // The schema has already replaced a malformed type with application/octet-stream, so such a
    // file passes this check and gets a key.
    if (isProgram(S3ObjectType))
      throw new ServiceError(400, "Programs can't be uploaded", ErrorCode.FILE_TYPE_NOT_ALLOWED);
    return { url: `${service.origin}/files/`, fields: { key: files.reserve(S3ObjectName, S3ObjectType) } };
  });

  routes.upload('/files/', (key, file) => {
    if (!files.store(key, file)) throw notFound('upload');
  });

  const read = async (key: string, context: HttpContext) => {
    const file = await files.find(key);
    if (!file) throw notFound('file');
    const headers = {
      ...(await getFileHeaders(file)),
      'Content-Length': String(file.size),
      // No other file is ever stored under the same key.
      'Cache-Control': 'private, max-age=31536000, immutable',
    };
    return context.body(Readable.toWeb(createReadStream(file.path)) as ReadableStream, 200, headers);
  };

  routes.open('GET', '/files/:key', z.object({ key: z.string() }), ({ key }, context) => read(key, context));

  // Returns the full-size image; clients scale it down themselves.
  routes.open('GET', '/get_thumbnail', z.object({ url: z.string() }), ({ url }, context) => {
    const folder = `${service.origin}/files/`;
    // The address itself is never fetched. What follows the folder is looked up as a key, so "abc"
    // is read for an address that ends in "/files/abc".
    if (!url.startsWith(folder))
      throw new ServiceError(400, 'Thumbnails are only available for uploaded files');
    return read(url.slice(folder.length), context);
  });
}
