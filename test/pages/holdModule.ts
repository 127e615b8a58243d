import { onTestFinished, vi } from 'vitest';
import type { LazyModule } from '../../src/pages/kit/hooks/LazyModule';

/** Makes the page load a module anew, which takes until the returned function is called. */
export function holdModule(module: LazyModule<unknown>): () => void {
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve));
  const load = module.load.bind(module);
  module.loaded = null;
  const held = vi.spyOn(module, 'load').mockImplementation(() => released.then(load));
  onTestFinished(() => held.mockRestore());
  return release;
}
