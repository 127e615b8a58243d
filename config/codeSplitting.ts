import { basename, join } from 'node:path';

interface ModuleGraph {
  getModuleInfo(id: string): { readonly importedIds: readonly string[]; readonly code: string | null } | null;
}

/** The main file of each of these packages imports hundreds of small modules. A screen uses only a few of them. */
const COLLECTIONS = ['lucide-react', 'es-toolkit'];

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
const BOARD = ['pages/screens/boards/BoardRoute.tsx'];

/** What My Day loads right after its first paint. The task lists load the task pane then. */
const MY_DAY_ADDITIONS = [
  'pages/data/calendar/accounts/startCalendarsMachine.ts',
  'pages/screens/myDay/calendar/MyDayRouteCalendar.tsx',
  'pages/screens/myDay/suggestions/MyDaySuggestions.tsx',
  'pages/widgets/educationalVideo/EducationalVideoSticky.tsx',
];
const FIRST_ADDITIONS = [...TASK_PANE, ...MY_DAY_ADDITIONS];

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
  taskPaneAndMyDay: [TASK_PANE, [...MY_DAY, ...MY_DAY_ADDITIONS]],
  tasks: [TASKS],
  myDay: [MY_DAY],
  // What others share with the task pane is separate, so that they don't load all of the pane.
  taskPaneAndSignedOut: [TASK_PANE, SIGNED_OUT],
  taskPaneAndNewTask: [TASK_PANE, NEW_TASK],
  taskPaneAndSmallWindows: [TASK_PANE, SMALL_WINDOWS],
  taskPaneAndBoard: [TASK_PANE, BOARD],
  taskPane: [TASK_PANE],
};

const getCollection = (id: string) => COLLECTIONS.find((name) => id.includes(`/node_modules/${name}/`));

/** `ArrowUp` is in the file `arrow-up.mjs`. */
const toModuleName = (text: string) => basename(text.trim(), '.mjs').replaceAll('-', '').toLowerCase();

/** Returns the modules that the given one imports. Of a collection, these are only the ones that it names. */
function getImports(module: string, graph: ModuleGraph): readonly string[] {
  const { importedIds = [], code } = graph.getModuleInfo(module) ?? {};
  return importedIds.flatMap((id) => {
    const collection = getCollection(id);
    if (!collection || getCollection(module)) return id;
    const [, names = ''] =
      new RegExp(`import \\{([^}]*)\\} from ['"]${collection}['"]`).exec(code ?? '') ?? [];
    const { importedIds: items = [], code: exports = '' } = graph.getModuleInfo(id) ?? {};
    // Renamed icons keep their old names as aliases.
    const findFile = (name: string) =>
      new RegExp(`\\bas ${name}\\b.* from '(.+)'`).exec(exports ?? '')?.[1] ?? name;
    const imported = new Set((names.match(/\w+/g) ?? []).map((name) => toModuleName(findFile(name))));
    return items.filter((item) => imported.has(toModuleName(item)));
  });
}

/**
 * Returns all modules that the given one imports, directly or not. It doesn't count itself: the entry of a window
 * must not share a script with modules that other windows import, or they would start that window too.
 */
function findImports(module: string, graph: ModuleGraph, found = new Set<string>()): Set<string> {
  for (const id of getImports(module, graph)) {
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
  const isInAll = (lists: readonly (readonly string[])[], id: string, graph: ModuleGraph) =>
    lists.every((files) => files.some((file) => isImportedBy(file, id, graph)));
  const collections = {
    debugName: 'collections',
    // The first screens share one script for what they use of the collections, and all others a second one. Otherwise
    // there would be dozens of tiny scripts.
    name: (id: string, graph: ModuleGraph) => {
      if (!getCollection(id)) return null;
      return isInAll([[...START, ...FIRST_SCREENS, ...FIRST_ADDITIONS]], id, graph)
        ? 'libraries'
        : 'moreLibraries';
    },
  };
  const scripts = Object.entries(SCRIPTS).map(([debugName, lists]) => ({
    debugName,
    name: (id: string, graph: ModuleGraph) => (isInAll(lists, id, graph) ? debugName : null),
  }));
  return { groups: [collections, ...scripts] };
}
