import { createGlobalModelId } from '../../base/createGlobalModelId';

/** A store for the data of one sign-in window: in memory, and new for each, so that nothing passes between them. */
export function createPartition(): string {
  return `facebook-auth-${createGlobalModelId()}`;
}
