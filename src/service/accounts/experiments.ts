/** One A/B experiment and the group that the user is in. */
export interface Experiment {
  readonly name: string;
  readonly group: string;
  readonly properties: Readonly<Record<string, unknown>>;
}

/** Returns the group "control" for every experiment that is not in `assigned`. */
export function assignExperiments(names: readonly string[], assigned: readonly Experiment[]): Experiment[] {
  return names.map(
    (name) =>
      assigned.find((experiment) => experiment.name === name) ?? { name, group: 'control', properties: {} },
  );
}
