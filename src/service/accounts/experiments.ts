/** One A/B experiment and the group that the user is in. */
export interface Experiment {
  readonly name: string;
  readonly group: string;
  readonly properties: Readonly<Record<string, unknown>>;
}

/** Everybody is in the group "control", unless the service's settings say otherwise. */
export function assignExperiments(names: readonly string[], assigned: readonly Experiment[]): Experiment[] {
  return names.map(
    (name) =>
      assigned.find((experiment) => experiment.name === name) ?? { name, group: 'control', properties: {} },
  );
}
