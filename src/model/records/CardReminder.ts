/** A reminder of a card's due date or, with a type that ends in "FromStartDate", of its start date. */
export interface CardReminder {
  readonly id: string;
  readonly type: 'preset' | 'presetFromStartDate' | 'customRelative' | 'customRelativeFromStartDate';
  /** A preset's key, or a count and a unit joined by "_", such as "2_hours": that long before the date. */
  readonly value: string;
}
