import { join } from 'node:path';

interface ModuleGraph {
  getModuleInfo(id: string): { readonly importedIds: readonly string[] } | null;
}

const START = ['renderer/index.tsx'];
const SIGNED_OUT = ['pages/screens/login/AppLogin.tsx'];
const SIGNED_IN = ['pages/shell/app/AppUserLoggedIn.tsx'];
const TASKS = ['pages/screens/tasks/taskRoutes.ts'];
const MY_DAY = ['pages/screens/myDay/MyDayRoute.tsx'];
/** A list opens with its first task. */
const TASK_PANE = ['pages/widgets/taskPane/TaskEditPane.tsx'];
const FIRST_SCREENS = [...SIGNED_IN, ...TASKS, ...MY_DAY];
const NEW_TASK = ['renderer/new-task-modal.tsx'];
const SMALL_WINDOWS = ['renderer/preferences-modal.tsx', 'renderer/time-tracker.tsx'];

/**
 * The scripts of the first screens. Each contains the modules that at least one file of each list imports, unless an
 * earlier script contains them. Without these rules, any set of modules that the same files share would become a
 * script of its own, and the first screen would wait for more than 70 of them.
 */
const SCRIPTS: Readonly<Record<string, readonly (readonly string[])[]>> = {
  start: [START],
  alsoSignedOut: [FIRST_SCREENS, SIGNED_OUT],
  alsoSmallWindows: [FIRST_SCREENS, SMALL_WINDOWS],
  alsoNewTask: [FIRST_SCREENS, NEW_TASK],
  signedIn: [SIGNED_IN],
  tasksAndMyDay: [TASKS, MY_DAY],
  taskPaneAndMyDay: [TASK_PANE, MY_DAY],
  tasks: [TASKS],
  myDay: [MY_DAY],
};

/**
 * Returns all modules that the given one imports, directly or not. It doesn't count itself: the entry of a window
 * must not share a script with modules that other windows import, or they would start that window too.
 */
function findImports(module: string, graph: ModuleGraph, found = new Set<string>()): Set<string> {
  for (const id of graph.getModuleInfo(module)?.importedIds ?? []) {
    if (found.has(id)) continue;
    found.add(id);
    findImports(id, graph, found);
  }
  return found;
}

export function createCodeSplitting() {
  const imports = new Map<string, Set<string>>();
  const isImportedBy = (file: string, id: string, graph: ModuleGraph): boolean => {
    const found = imports.get(file) ?? findImports(join(import.meta.dirname, '../src', file), graph);
    imports.set(file, found);
    return found.has(id);
  };
  return {
    groups: Object.entries(SCRIPTS).map(([debugName, lists]) => ({
      debugName,
      name: (id: string, graph: ModuleGraph) =>
        lists.every((files) => files.some((file) => isImportedBy(file, id, graph))) ? debugName : null,
    })),
  };
}
