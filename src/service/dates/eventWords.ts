/** Appointments in the daytime. */
export const DAYTIME =
  /(?<!\p{L})(?:meeting|stand-?up|dentist[ae]?|doctor|gp|vet|appointment|appt|interview|lecture|exam|delivery|plumber|electrician|engineer|boiler|\p{L}*(?:arzt|termin)|besprechung|prufung|handwerker)(?!\p{L})/iu;
export const LEISURE =
  /(?<!\p{L})(?:choir|rehearsal|concert|gig|theat(?:re|er)|cinema|film|movie|quiz|party|book club|drinks|pub|restaurant|babysit\p{L}*|table (?:at|for (?:\d+|two|four|six)))(?!\p{L}| tickets)/iu;
export const FLIGHT = /(?<!\p{L})(?:flights?|fly|airport)(?!\p{L})/iu;

/** What people plan long before. */
const PLANNED_EARLY =
  /(?<!\p{L})(?:weddings?|holidays?|vacation|trip|tickets|due|hochzeit|urlaub|mariage|vacances|boda|vacaciones)(?!\p{L})/iu;

/** Whether a text names something that takes place at a certain time. */
export function namesEvent(text: string): boolean {
  return [DAYTIME, LEISURE, FLIGHT, PLANNED_EARLY].some((event) => event.test(text));
}
