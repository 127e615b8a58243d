/** Collects cleanup callbacks and runs them in reverse order when the owner is destroyed. */
export class Cleanup {
  private readonly _controller = new AbortController();
  private _releases: (() => void)[] = [];

  /** Aborted as soon as `run` begins. */
  get signal(): AbortSignal {
    return this._controller.signal;
  }

  add(release: () => void): void {
    // A resource that is registered after `run` would otherwise never be released.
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
    if (errors.length > 0) throw new AggregateError(errors, 'Cleanup#run(): some callbacks threw');
  }
}
