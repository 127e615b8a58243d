import { VelmoErrorReporter } from '../VelmoErrorReporter';

/** A standalone function that can be passed to `catch`. */
export function captureException(error: unknown): void {
  VelmoErrorReporter.captureException(error);
}
