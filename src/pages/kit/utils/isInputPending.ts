interface Scheduling {
  isInputPending(options: { includeContinuous: boolean }): boolean;
}

const scheduling =
  typeof navigator === 'undefined'
    ? undefined
    : (navigator as Navigator & { scheduling?: Partial<Scheduling> }).scheduling;

/** Whether the user typed or moved something that waits, so that work in the background should make way. */
export function isInputPending(): boolean {
  return scheduling?.isInputPending?.({ includeContinuous: true }) ?? false;
}
