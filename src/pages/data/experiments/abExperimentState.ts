import { atom } from 'jotai';
import { ABSERVICE_EXPERIMENTS, type ExperimentName } from '../../../model/config/experiments';

/** The user's variant of an experiment. Empty if the user is not part of the experiment. */
export interface ExperimentProperties {
  readonly enabled?: boolean;
  readonly experience?: string;
  readonly [name: string]: unknown;
}

function createExperimentAtom() {
  return atom<ExperimentProperties>({});
}

/** One atom for each A/B experiment. */
export const abExperimentState = Object.fromEntries(
  ABSERVICE_EXPERIMENTS.map((name) => [name, createExperimentAtom()]),
) as Readonly<Record<ExperimentName, ReturnType<typeof createExperimentAtom>>>;
