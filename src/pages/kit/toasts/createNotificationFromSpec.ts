/*
 * Turns a spec into the record for a queued toast: it fills in a missing ID, drops `autoDismiss`
 * and limits both callbacks to one run. An action first deletes the toast by that ID, then runs
 * the spec's own handler.
 */
import { once } from 'es-toolkit';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import type { MiniToastNotificationSpec } from './MiniToastNotificationSpec';

/** A queued or visible toast. */
export interface QueuedNotification
  extends Omit<MiniToastNotificationSpec, 'autoDismiss' | 'onEnter' | 'id'> {
  id: string;
  onEnter: (() => void) | undefined;
}

export function createNotificationFromSpec(
  { id = createGlobalModelId(), autoDismiss, onEnter, onActionClick, ...spec }: MiniToastNotificationSpec,
  deleteNotification: (id: string) => void,
): QueuedNotification {
  return {
    ...spec,
    id,
    // `once` ignores further clicks while the toast slides out.
    onActionClick: once((actionId: string) => {
      deleteNotification(id);
      onActionClick(actionId);
    }),
    onEnter: onEnter && once(onEnter),
  };
}
