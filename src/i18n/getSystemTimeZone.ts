/** The system's time zone by its IANA name, as it is now: people travel. */
export function getSystemTimeZone(): string {
  return new Intl.DateTimeFormat().resolvedOptions().timeZone;
}
