/** A reminder for a card's due date, or for its start date if the type ends in "FromStartDate". */
export interface CardReminder {
  readonly id: string;
  readonly type: 'preset' | 'presetFromStartDate' | 'customRelative' | 'customRelativeFromStartDate';
  /** A preset's key, or the time before the date as a count and a unit, such as "2_hours". */
  readonly value: string;
}
