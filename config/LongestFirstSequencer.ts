import { BaseSequencer, type TestSpecification } from 'vitest/node';

/**
 * The order in which the projects start. The short tests run beside the browser tests, which have workers of their own.
 * The application tests keep more cores busy and come last.
 */
const PROJECTS = ['plain-isolated', 'dom-isolated', 'plain', 'dom', 'desktop', 'app'];

/** Vitest knows how long a file takes only from its second run on, and would first go by their sizes. */
const LONGEST_FILES = [
  'dataFolder.app.test.ts',
  'sync.app.test.ts',
  'everyScreen/routes.app.test.ts',
  'everyScreen/boardViews.app.test.ts',
];

/** Starts the longest files of each project first, because otherwise the run ends with one of them alone. */
export class LongestFirstSequencer extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const sorted = await super.sort(files);
    const isLong = ({ moduleId }: TestSpecification) => LONGEST_FILES.some((name) => moduleId.endsWith(name));
    return sorted.sort(
      (a, b) =>
        PROJECTS.indexOf(a.project.name) - PROJECTS.indexOf(b.project.name) ||
        Number(isLong(b)) - Number(isLong(a)),
    );
  }
}
