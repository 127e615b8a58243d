import { useEffect } from 'react';
import { Cleanup } from '../../../base/Cleanup';
import { logErrorBound } from '../../../base/logError';
import type { PageSync } from '../../data/store/StoreClient';

/**
 * Keeps the button under the pointer in place when other people or devices change the list. The code for it is loaded
 * once the pointer moves.
 */
export function usePointerAnchor(sync: Pick<PageSync, 'on'>): void {
  useEffect(() => {
    const cleanup = new Cleanup();
    const start = async () => {
      const { PointerAnchor } = await import('../../kit/scroll/PointerAnchor');
      const anchor = PointerAnchor.create();
      cleanup.add(() => anchor.destroy());
      cleanup.add(sync.on('sync', () => anchor.hold()));
    };
    const load = () => void start().catch(logErrorBound('usePointerAnchor()'));
    window.addEventListener('pointermove', load, { once: true, signal: cleanup.signal });
    return () => cleanup.run();
  }, [sync]);
}
