/*
 * Gives access to the kept-uploads code through a dynamic import.
 */
import { LazyModule } from '../../kit/hooks/LazyModule';

export const keptUploadsModule = new LazyModule(() => import('./keptUploads'), { isOnFirstScreen: true });
