import { join } from 'node:path';

/** What this needs of the bundler's module graph. */
interface ModuleGraph {
  getModuleInfo(id: string): { importedIds: readonly string[] } | null;
}

const sources = join(import.meta.dirname, '../src');
const pages = join(sources, 'pages');
const START = 'shell/start/startMainWindow.tsx';
const NEW_TASK = 'shell/newTaskWindow/startNewTaskWindow.tsx';
const LOGIN = 'screens/login/AppLogin.tsx';
const FRAME = 'shell/app/AppUserLoggedIn.tsx';
const TASKS = 'screens/tasks/taskRoutes.ts';
const TASK_PANE = 'widgets/taskPane/TaskEditPane.tsx';
const MY_DAY = 'screens/myDay/MyDayRoute.tsx';

/**
 * For each chunk, lists of importers: a module belongs to the chunk if one importer of every list needs it. The first
 * matching chunk counts.
 */
const CHUNKS: Record<string, readonly (readonly string[])[]> = {
  start: [[START]],
  common: [
    [NEW_TASK, LOGIN],
    [FRAME, TASKS, TASK_PANE, MY_DAY],
  ],
  newTask: [[NEW_TASK]],
  frame: [[FRAME]],
  firstScreens: [[MY_DAY], [TASKS, TASK_PANE]],
  tasks: [[TASKS]],
  taskPane: [[TASK_PANE]],
};

/** Returns the application's own modules that the given ones import, directly or indirectly. */
function findImported(graph: ModuleGraph, entries: readonly string[]): Set<string> {
  const found = new Set<string>();
  const queue = entries.map((entry) => join(pages, entry));
  for (let id = queue.pop(); id !== undefined; id = queue.pop()) {
    if (found.has(id) || !id.startsWith(sources)) continue;
    found.add(id);
    queue.push(...(graph.getModuleInfo(id)?.importedIds ?? []));
  }
  return found;
}

/**
 * Joins the modules that only the first screens need. By default, each combination of screens that share a module
 * becomes a chunk of its own: 60 small files, which are slow to load one by one and compress badly.
 */
export function createFirstScreenChunks() {
  const entries = new Set([FRAME, LOGIN, TASKS, TASK_PANE, MY_DAY].map((entry) => join(pages, entry)));
  return Object.entries(CHUNKS).map(([chunk, importers], index) => {
    let sets: Set<string>[] | undefined;
    return {
      debugName: chunk,
      priority: Object.keys(CHUNKS).length - index,
      name(id: string, graph: ModuleGraph): string | null {
        sets ??= importers.map((importer) => findImported(graph, importer));
        // The manifest lists an imported module by its path only if the module has a chunk of its own.
        return !entries.has(id) && sets.every((imported) => imported.has(id)) ? chunk : null;
      },
    };
  });
}
