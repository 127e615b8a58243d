import { readFile } from 'node:fs/promises';
import { extname, isAbsolute, join, relative } from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';
import type { PageRequest, PageResponse } from '../../platform/DesktopShell';
import { createContentSecurityPolicy } from './createContentSecurityPolicy';

const ORIGIN_LENGTH = 'https://localhost'.length;

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.woff2': 'font/woff2',
};

const BAD_REQUEST: PageResponse = {
  status: 400,
  headers: { 'content-type': 'text/html' },
  body: 'Bad request',
};
const NOT_FOUND: PageResponse = { status: 404, headers: { 'content-type': 'text/plain' }, body: 'Not found' };

/** Returns the file path for a URL, or undefined if the path is outside the folder. */
function fileOf(folder: string, url: string): string | undefined {
  try {
    const path = fileURLToPath(new URL(pathToFileURL(folder).href + url.slice(ORIGIN_LENGTH)));
    const inside = relative(folder, path);
    const isInside = inside && !inside.startsWith('..') && !isAbsolute(inside) && !inside.includes('\0');
    return isInside ? path : undefined;
  } catch {
    // The URL is invalid or contains an encoded slash.
    return undefined;
  }
}

/** The main window's page, relative to the pages' folder. */
const MAIN_PAGE = 'renderer/index.html';

/**
 * Serves the page files. `%NAME%` placeholders in HTML files are replaced with values from `settings`. The main
 * window's page loads the `findPreloads` files at once, while it is still waiting for its records.
 */
export function createPageFileHandler(
  folder: string,
  settings: Record<string, string>,
  serviceOrigin: string,
  findPreloads: () => Promise<readonly string[]> = async () => [],
): (request: PageRequest) => Promise<PageResponse> {
  return async ({ url }) => {
    const file = fileOf(join(folder, '.'), url);
    if (!file) return BAD_REQUEST;
    const type = TYPES[extname(file)] ?? 'application/octet-stream';
    // Asset file names contain a content hash, so assets can be cached forever. HTML file names don't.
    const isAsset = url.includes('/assets/');
    const headers = {
      'content-type': type,
      'cache-control': isAsset ? 'max-age=31536000, immutable' : 'no-cache',
    };
    try {
      const body = await readFile(file);
      if (extname(file) !== '.html') return { status: 200, headers, body };
      const page = fill(body.toString(), settings);
      const preloads = file === join(folder, MAIN_PAGE) ? await findPreloads() : [];
      const missing = preloads.filter((name) => !page.includes(`"/${name}"`));
      const html = page.replace('</head>', (end) => createLinks(missing) + end);
      const policy = createContentSecurityPolicy(html, serviceOrigin);
      return { status: 200, headers: { ...headers, 'content-security-policy': policy }, body: html };
    } catch (error) {
      const { code } = error as NodeJS.ErrnoException;
      if (code === 'ENOENT' || code === 'EISDIR' || code === 'ENOTDIR') return NOT_FOUND;
      throw error;
    }
  };
}

/**
 * The build's own code looks for links with the same attributes before it loads a file. With the stylesheets in the
 * page, it has nothing to wait for.
 */
function createLinks(files: readonly string[]): string {
  return files
    .map((file) =>
      file.endsWith('.js')
        ? `<link rel="modulepreload" href="/${file}">`
        : `<link rel="stylesheet" crossorigin href="/${file}">`,
    )
    .join('');
}

function fill(text: string, settings: Record<string, string>): string {
  return text.replace(/%([A-Z_]+)%/g, (placeholder, name) => escapeAttribute(settings[name] ?? placeholder));
}

function escapeAttribute(text: string): string {
  return text.replace(/[&"<>]/g, (character) => `&#${character.charCodeAt(0)};`);
}
