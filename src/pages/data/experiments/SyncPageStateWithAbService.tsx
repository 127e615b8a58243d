import { atom, useSetAtom } from 'jotai';
import { type ReactNode, useContext, useLayoutEffect } from 'react';
import { ABSERVICE_EXPERIMENTS } from '../../../model/config/experiments';
import { AbServiceContext } from './AbServiceProvider';
import { abExperimentState, type ExperimentProperties } from './abExperimentState';

interface Experiment {
  readonly name: string;
  readonly properties: ExperimentProperties;
}

const followExperimentsAtom = atom(null, (_get, set, experiments: readonly Experiment[]) => {
  for (const name of ABSERVICE_EXPERIMENTS) {
    set(
      abExperimentState[name],
      experiments.find((experiment) => experiment.name === name)?.properties ?? {},
    );
  }
});

/** Keeps the experiments' cells in step with the A/B service. */
export function SyncPageStateWithAbService({ children }: { children?: ReactNode }) {
  const { getExperiments, onChange } = useContext(AbServiceContext);
  const follow = useSetAtom(followExperimentsAtom);
  useLayoutEffect(() => {
    follow(getExperiments());
    return onChange(() => follow(getExperiments()));
  }, [follow, getExperiments, onChange]);
  return children;
}
