import { BaseSequencer, type TestSpecification } from 'vitest/node';

/** In the order in which they start. */
const LONGEST_FILES = ['everyScreen.app.test.ts', 'dataFolder.app.test.ts', 'sync.app.test.ts'];

/**
 * Starts the longest files first, because otherwise the run ends with one of them alone. Vitest knows how long files
 * take only from its second run on; before that, it goes by their size. Projects start in the order of their names, so
 * the short tests of "dom" and "plain" come last and fill the gaps.
 */
export class LongestFirstSequencer extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const sorted = await super.sort(files);
    const longest = LONGEST_FILES.flatMap((name) => sorted.filter(({ moduleId }) => moduleId.endsWith(name)));
    return [...new Set([...longest, ...sorted])];
  }
}
