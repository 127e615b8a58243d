import { readFile } from 'node:fs/promises';
import { join } from 'node:path';

/** The parts of Vite's build manifest that are used here. It is keyed by source file. */
type Manifest = Record<string, { file: string; css?: string[]; imports?: string[] }>;

export const FRAME_MODULE = 'pages/shell/app/AppUserLoggedIn.tsx';
const TASKS = 'pages/screens/tasks/taskRoutes.ts';

/** The modules that the page imports dynamically at its start, by the path that it opens on. */
export const ROUTE_MODULES: Readonly<Record<string, string>> = {
  '/myday': 'pages/screens/myDay/MyDayRoute.tsx',
  '/tasks/all': TASKS,
  '/tasks/next-seven-days': TASKS,
};

/** Returns the scripts and stylesheets of a signed-in user's first screen, relative to the pages' folder. */
export async function findFirstScreenFiles(folder: string, viewPath: string | null): Promise<string[]> {
  const manifest: Manifest = JSON.parse(await readFile(join(folder, '.vite/manifest.json'), 'utf8'));
  const found = new Set<string>();
  const files = new Set<string>();
  const collect = (name: string | undefined) => {
    const chunk = name === undefined || found.has(name) ? undefined : manifest[name];
    if (name === undefined || !chunk) return;
    found.add(name);
    // A module's stylesheets follow those of its imports, which they may override.
    chunk.imports?.forEach(collect);
    for (const file of [chunk.file, ...(chunk.css ?? [])]) files.add(file);
  };
  collect(FRAME_MODULE);
  collect(ROUTE_MODULES[viewPath ?? '']);
  return [...files];
}
