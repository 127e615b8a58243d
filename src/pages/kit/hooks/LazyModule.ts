import { useEffect, useState } from 'react';

/**
 * Code that is fetched when it is first wanted. Unlike `lazy` it never suspends: React holds back what was suspended
 * for 300 ms, which is too long for the answer to a key.
 */
export class LazyModule<Module> {
  loaded: Module | null = null;

  constructor(private readonly _import: () => Promise<Module>) {}

  async load(): Promise<Module> {
    this.loaded ??= await this._import();
    return this.loaded;
  }
}

/** The module once it has been wanted and has come. A failure to load it goes to the error boundary around. */
export function useLazyModule<Module>(module: LazyModule<Module>, isWanted: boolean): Module | null {
  const [, setLoaded] = useState(module.loaded);
  const [failure, setFailure] = useState<{ error: unknown } | null>(null);
  const { loaded } = module;
  useEffect(() => {
    if (isWanted && !loaded) module.load().then(setLoaded, (error) => setFailure({ error }));
  }, [module, isWanted, loaded]);
  if (failure) throw failure.error;
  return loaded;
}
