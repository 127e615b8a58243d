/*
 * Links the experiment service with pages in both directions: their requests to reset, fetch or
 * set the groups are passed on to it, and its updates are broadcast to them. The registrations
 * share one `Cleanup`, so `destroy` ends them together.
 */
import { Cleanup } from '../../base/Cleanup';
import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import type { ShellMessages } from '../../platform/DesktopShell';
import type { AbService } from './AbService';

/** Exposes `AbService` to pages over IPC. */
export class DesktopAbServiceMain {
  static create(service: AbService, messages: ShellMessages): DesktopAbServiceMain {
    const instance = new DesktopAbServiceMain();
    const { _cleanup } = instance;
    _cleanup.add(messages.onRequest(DesktopIpcAction.AB_RESET, () => service.reset()));
    _cleanup.add(
      messages.onRequest(DesktopIpcAction.AB_FETCH, (_, email) => {
        // The types of IPC arguments aren't known at compile time, so they are checked before use.
        if (typeof email !== 'string') throw new TypeError('DesktopAbServiceMain: email must be a string');
        return service.fetchFromServer(email);
      }),
    );
    _cleanup.add(
      messages.onRequest(DesktopIpcAction.AB_SET_EXPERIMENTS, (_, experiments, clientId) => {
        // The entries themselves aren't checked here, because `setExperiments` filters them.
        if (!Array.isArray(experiments) || typeof clientId !== 'string') {
          throw new TypeError('DesktopAbServiceMain: experiments must be an array and clientId a string');
        }
        service.setExperiments(experiments, clientId);
      }),
    );
    // A page learns of new groups through this broadcast, whichever request caused the change.
    _cleanup.add(
      service.onExperimentsUpdate(() =>
        messages.broadcast(DesktopIpcAction.AB_EXPERIMENTS_UPDATE, { experiments: service.experiments }),
      ),
    );
    return instance;
  }

  private readonly _cleanup = new Cleanup();

  destroy(): void {
    this._cleanup.run();
  }
}
