import { useEffect, useLayoutEffect, useReducer, useRef, useState } from 'react';
import { holdKeys, isHoldingKeys } from '../keys/holdKeys';

interface LazyModuleOptions {
  /**
   * Set this for code that a first screen loads without any user input. It may then use only the texts that are
   * loaded at the start, so that a page doesn't load all others with it.
   */
  isOnFirstScreen?: boolean;
}

/**
 * A module that is imported on first use, together with the texts that aren't loaded at the start. Unlike
 * `React.lazy` it never suspends: React delays revealing suspended content by 300 ms, which is too slow after a
 * key press.
 */
export class LazyModule<Module> {
  loaded: Module | null = null;

  constructor(
    private readonly _import: () => Promise<Module>,
    private readonly _options: LazyModuleOptions = {},
  ) {}

  get isOnFirstScreen(): boolean {
    return this._options.isOnFirstScreen ?? false;
  }

  async load(): Promise<Module> {
    if (this.loaded) return this.loaded;
    const texts = this.isOnFirstScreen ? null : import('../../../i18n/locale/localStrings');
    const [module] = await Promise.all([this._import(), texts]);
    this.loaded = module;
    return module;
  }

  /** Loads a dialog that the user has just opened and that `openModal` shows. It receives the keys pressed meanwhile. */
  async loadDialog(): Promise<Module> {
    if (this.loaded) return this.loaded;
    const release = holdKeys();
    // `openModal` renders the dialog only after this promise has resolved.
    return this.load().finally(() => requestAnimationFrame(release));
  }
}

/**
 * Starts loading the module when `isNeeded` or `shouldPreload` is true and returns null until it has loaded. A load
 * error is thrown to the nearest error boundary. Pass `shouldPreload` for what the user may soon open and for what
 * appears by itself: the page beneath it then still receives the keys that are pressed meanwhile.
 */
export function useLazyModule<Module>(
  module: LazyModule<Module>,
  isNeeded: boolean,
  shouldPreload = false,
): Module | null {
  // The module isn't kept in the state, because React would call one that is a function.
  const [, rerender] = useReducer((count: number) => count + 1, 0);
  const [failure, setFailure] = useState<{ error: unknown } | null>(null);
  const { loaded } = module;
  const isNeededAtMount = useRef(isNeeded);
  useLayoutEffect(() => {
    // What becomes needed later is usually a dialog or menu that the user has just opened. A part of such a dialog can
    // be needed as soon as the dialog mounts.
    const isOpened = !isNeededAtMount.current || isHoldingKeys();
    const isOpening = isNeeded && isOpened && !module.isOnFirstScreen;
    if (isOpening && !loaded) return holdKeys();
  }, [module, isNeeded, loaded]);
  const shouldLoad = (isNeeded || shouldPreload) && !loaded;
  useEffect(() => {
    if (shouldLoad)
      module.load().then(
        () => rerender(),
        (error) => setFailure({ error }),
      );
  }, [module, shouldLoad]);
  if (failure) throw failure.error;
  return loaded;
}
