import { atom } from 'jotai';
import { ABSERVICE_EXPERIMENTS, type ExperimentName } from '../../../model/config/experiments';

/** What an experiment gives the user; empty for those who take no part. */
export interface ExperimentProperties {
  readonly enabled?: boolean;
  readonly experience?: string;
  readonly [name: string]: unknown;
}

function createExperimentAtom() {
  return atom<ExperimentProperties>({});
}

/** One cell for each A/B experiment. */
export const abExperimentState = Object.fromEntries(
  ABSERVICE_EXPERIMENTS.map((name) => [name, createExperimentAtom()]),
) as Readonly<Record<ExperimentName, ReturnType<typeof createExperimentAtom>>>;
