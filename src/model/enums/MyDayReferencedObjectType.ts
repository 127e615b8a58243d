/** An external card belongs to an outside service; its data travels in the entry itself. */
export enum MyDayReferencedObjectType {
  VELMO_TASK = 0,
  VELMO_CARD = 1,
  EXTERNAL_CARD = 2,
}
