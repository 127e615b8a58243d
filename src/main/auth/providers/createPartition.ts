import { createGlobalModelId } from '../../../base/createGlobalModelId';

/** Returns a unique name for an in-memory storage partition, so that sign-in windows share no data. */
export function createPartition(): string {
  return `facebook-auth-${createGlobalModelId()}`;
}
