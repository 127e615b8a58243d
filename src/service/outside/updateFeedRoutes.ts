/*
 * Serves a made-up release manifest and the package it points to, both driven by
 * `settings.update`, which is read anew on each request. The package is a short text built from
 * the version alone, so the manifest's size and hash match a later download without anything being
 * stored in between.
 */
import { createHash } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { z } from 'zod';
import { notFound } from '../http/ServiceError';
import type { Service } from '../Service';

const PATH = '/outside/updates';

const createPackage = (version: string) => Buffer.from(`Velmo ${version}\n`);

/** Simulates the feed of new application versions. It offers nothing unless a test sets `settings.update`. */
export function addUpdateFeedRoutes(service: Service): void {
  const { routes, settings } = service;

  routes.open('GET', `${PATH}/latest.json`, z.object({ platform: z.enum(['mac', 'win']) }), () => {
    const { version } = settings.update;
    if (version === null) throw notFound('update');
    const bytes = createPackage(version);
    return {
      version,
      url: `${service.origin}${PATH}/packages/${encodeURIComponent(version)}/velmo.zip`,
      size: bytes.length,
      sha512: createHash('sha512').update(bytes).digest('base64'),
    };
  });

  routes.open(
    'GET',
    `${PATH}/packages/:version/velmo.zip`,
    z.object({ version: z.string() }),
    async (input) => {
      const { version, corrupt, delayMs } = settings.update;
      // Only the version set at this moment can be downloaded, so a URL from an earlier manifest
      // stops working once the setting changes.
      if (input.version !== version) throw notFound('update');
      if (delayMs) await wait(delayMs);
      const bytes = createPackage(version);
      // Overwrites the first byte, so that the size still matches the manifest and only the hash
      // differs.
      if (corrupt) bytes.write('X');
      return new Response(bytes, { headers: { 'content-type': 'application/octet-stream' } });
    },
  );
}
