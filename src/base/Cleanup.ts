/** Collects what must end with its owner, and ends it in reverse order. */
export class Cleanup {
  private readonly _controller = new AbortController();
  private _releases: (() => void)[] = [];

  /** Aborted as soon as `run` begins. */
  get signal(): AbortSignal {
    return this._controller.signal;
  }

  add(release: () => void): void {
    // What is opened after the end would otherwise stay open for good.
    if (this.signal.aborted) release();
    else this._releases.push(release);
  }

  run(): void {
    if (this.signal.aborted) return;
    this._controller.abort();
    const releases = this._releases.reverse();
    this._releases = [];
    const errors: unknown[] = [];
    for (const release of releases) {
      try {
        release();
      } catch (error) {
        errors.push(error);
      }
    }
    if (errors.length > 0) throw new AggregateError(errors, 'Cleanup#run(): some releases failed');
  }
}
