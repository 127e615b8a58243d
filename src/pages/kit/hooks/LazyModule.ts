import { useEffect, useState } from 'react';

/**
 * A module that is imported on first use. Unlike `React.lazy` it never suspends: React delays revealing
 * suspended content by 300 ms, which is too slow after a key press.
 */
export class LazyModule<Module> {
  loaded: Module | null = null;

  constructor(private readonly _import: () => Promise<Module>) {}

  async load(): Promise<Module> {
    this.loaded ??= await this._import();
    return this.loaded;
  }
}

/**
 * Starts loading the module when `isNeeded` is true and returns null until it has loaded. A load error is
 * thrown to the nearest error boundary.
 */
export function useLazyModule<Module>(module: LazyModule<Module>, isNeeded: boolean): Module | null {
  const [, setLoaded] = useState(module.loaded);
  const [failure, setFailure] = useState<{ error: unknown } | null>(null);
  const { loaded } = module;
  useEffect(() => {
    if (isNeeded && !loaded) module.load().then(setLoaded, (error) => setFailure({ error }));
  }, [module, isNeeded, loaded]);
  if (failure) throw failure.error;
  return loaded;
}
