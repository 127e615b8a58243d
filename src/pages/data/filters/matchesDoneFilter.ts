/** "y" stands for what is done, "n" for what is not; both or neither let everything through. */
export function matchesDoneFilter(done: readonly string[], isDone: boolean): boolean {
  return done.includes('y') === done.includes('n') || done.includes(isDone ? 'y' : 'n');
}
