import { createHash } from 'node:crypto';
import { listOutsideSources } from '../../model/config/getOutsideOrigin';

/** Browsers hash a script after they have normalised its line breaks. */
function hashInlineScripts(html: string): string[] {
  return [...html.matchAll(/<script(?![^>]*\ssrc=)[^>]*>(.*?)<\/script>/gs)].map(([, script = '']) => {
    const hash = createHash('sha256').update(script.replace(/\r\n?/g, '\n')).digest('base64');
    return `'sha256-${hash}'`;
  });
}

/**
 * Returns the policy for one page. Any script in a page can use the bridge, so scripts may come only from the
 * page's own files and from the third-party services in `getOutsideOrigin.ts`, never from uploads.
 */
export function createContentSecurityPolicy(html: string, serviceOrigin: string): string {
  const outside = listOutsideSources(serviceOrigin);
  // A policy can't name an IPv6 address.
  const service = serviceOrigin.startsWith('http://[') ? 'http:' : serviceOrigin;
  // Attachments, profile pictures and backgrounds can be on any site.
  const content = ["'self'", service, 'https:', 'blob:', 'data:'];
  const directives = {
    'default-src': ["'self'"],
    // Audio worklets count as scripts, and are loaded from blobs.
    'script-src': ["'self'", ...hashInlineScripts(html), 'blob:', ...outside],
    'worker-src': ["'self'", 'blob:'],
    // Component libraries and previews of HTML files add style elements.
    'style-src': ["'self'", "'unsafe-inline'", ...outside],
    'font-src': ["'self'", 'data:', ...outside],
    'img-src': content,
    'media-src': content,
    'connect-src': [...content, service.replace(/^http/, 'ws')],
    'frame-src': [service, 'https:', 'blob:'],
    'object-src': ["'none'"],
    'base-uri': ["'none'"],
    'form-action': ["'self'", ...outside],
    'frame-ancestors': ["'self'"],
  };
  return Object.entries(directives)
    .map(([name, sources]) => `${name} ${sources.join(' ')}`)
    .join('; ');
}
