import { VelmoErrorReporter } from '../VelmoErrorReporter';

/** For use as a failure callback. */
export function captureException(error: unknown): void {
  VelmoErrorReporter.captureException(error);
}
