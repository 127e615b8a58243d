import { useServiceRequest } from '../rest/useServiceRequest';
import { EditConflictError, saveMerged } from '../updates/saveMerged';
import {
  type AutomationDraft,
  createDraft,
  fromMergeable,
  getActions,
  type MergeableAutomation,
  toMergeable,
} from './automationDraft';
import { fetchSyncHttpUpdateBoardAutomation } from './automationRequests';
import type { BoardAutomation } from './BoardAutomation';

interface AutomationSave {
  readonly boardId: string;
  readonly automationId: string;
  /** The automation as it was when the user began to edit it, or null for a new one. */
  readonly base: BoardAutomation | null;
  readonly draft: AutomationDraft;
}

const readCurrent = (automation: BoardAutomation) =>
  toMergeable(createDraft(automation), automation.revision);

/** Returns a function that saves an automation together with what other members have changed since `base`. */
export function useSyncUpdateAutomation() {
  const request = useServiceRequest(fetchSyncHttpUpdateBoardAutomation);
  return ({ boardId, automationId, base, draft }: AutomationSave): Promise<void> => {
    const send = async (value: MergeableAutomation) => {
      const merged = fromMergeable(value);
      if (!merged.trigger) return;
      const { trigger } = merged;
      await request({
        boardId,
        automationId,
        trigger,
        actions: getActions(merged),
        revision: value.revision,
      });
    };
    const edited = toMergeable(draft, base?.revision);
    return saveMerged(base ? readCurrent(base) : undefined, edited, send, readCurrent);
  };
}

export function isAutomationConflict(
  error: unknown,
): error is EditConflictError<MergeableAutomation, BoardAutomation> {
  return error instanceof EditConflictError;
}
