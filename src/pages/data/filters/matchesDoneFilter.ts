/** In `done`, "y" selects completed items and "n" selects open ones. Both or neither match everything. */
export function matchesDoneFilter(done: readonly string[], isDone: boolean): boolean {
  return done.includes('y') === done.includes('n') || done.includes(isDone ? 'y' : 'n');
}
