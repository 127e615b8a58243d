/*
 * Bridges the A/B service context and the jotai atoms, so that components can read experiments
 * from atoms alone. An update runs from the service's listener through one write-only atom into
 * the atom of each known experiment.
 */
import { atom, useSetAtom } from 'jotai';
import { type ReactNode, useContext, useLayoutEffect } from 'react';
import { ABSERVICE_EXPERIMENTS } from '../../../model/config/experiments';
import { AbServiceContext } from './AbServiceProvider';
import { abExperimentState, type ExperimentProperties } from './abExperimentState';

interface Experiment {
  readonly name: string;
  readonly properties: ExperimentProperties;
}

const setExperimentsAtom = atom(null, (_get, set, experiments: readonly Experiment[]) => {
  for (const name of ABSERVICE_EXPERIMENTS) {
    // Absent experiments are written too; otherwise an atom would keep the properties of an
    // experiment the user has left.
    set(
      abExperimentState[name],
      experiments.find((experiment) => experiment.name === name)?.properties ?? {},
    );
  }
});

/** Copies the A/B service's experiments into the `abExperimentState` atoms. */
export function SyncPageStateWithAbService({ children }: { children?: ReactNode }) {
  const { getExperiments, onChange } = useContext(AbServiceContext);
  const setExperiments = useSetAtom(setExperimentsAtom);
  useLayoutEffect(() => {
    setExperiments(getExperiments());
    // The returned unsubscribe function is the effect's cleanup.
    return onChange(() => setExperiments(getExperiments()));
  }, [setExperiments, getExperiments, onChange]);
  return children;
}
