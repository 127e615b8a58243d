import { ShowCardCheckboxMode } from '../../../model/enums/ShowCardCheckboxMode';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';

/** Returns whether the workspace's cards can be marked as complete, on their tiles or only in the pane. */
export function hasCardCheckboxes(space: SpaceRecord | null | undefined): boolean {
  const mode = space?.showCheckboxForCards;
  return mode === ShowCardCheckboxMode.Inside || mode === ShowCardCheckboxMode.Everywhere;
}
