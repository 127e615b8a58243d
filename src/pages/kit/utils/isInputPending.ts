interface Scheduling {
  isInputPending(options: { includeContinuous: boolean }): boolean;
}

const scheduling =
  typeof navigator === 'undefined'
    ? undefined
    : (navigator as Navigator & { scheduling?: Partial<Scheduling> }).scheduling;

/** Whether input events are waiting to be handled, in which case background work should yield. */
export function isInputPending(): boolean {
  return scheduling?.isInputPending?.({ includeContinuous: true }) ?? false;
}
