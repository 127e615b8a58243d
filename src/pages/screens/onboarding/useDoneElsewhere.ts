import { atom, useAtomValue } from 'jotai';
import { useEffect, useMemo, useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';
import { taskSelectors } from '../../data/tasks/taskSelectors';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { Persona } from './onboardingFlow';

/** Whether the service knows a task with this title. */
function createSeedTaskAtom(title: string) {
  return atom((get) =>
    [...get(taskSelectors.allAsMap).values()].some((task) => task.title === title && !!task.lastUpdateDate),
  );
}

/**
 * Calls `onDone` if another device has left nothing to do: the user has gone through the first steps there, or has
 * deleted the team's workspace.
 */
export function useDoneElsewhere(
  persona: Persona | undefined,
  workspace: SpaceRecord | null,
  onDone: () => void,
): void {
  const { formatMessage } = useI18n();
  const hasSeedTask = useAtomValue(
    useMemo(() => createSeedTaskAtom(formatMessage('Onboarding.seedTask.suggestion')), [formatMessage]),
  );
  const lastWorkspace = useRef(workspace);
  const check = useStableCallback(() => {
    const isDeleted = lastWorkspace.current !== null && workspace === null;
    lastWorkspace.current = workspace;
    if (persona === Persona.JustMe ? hasSeedTask : persona === Persona.Team && isDeleted) onDone();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the function reads the latest values
  useEffect(check, [check, persona, hasSeedTask, workspace]);
}
