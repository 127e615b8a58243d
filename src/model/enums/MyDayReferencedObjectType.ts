/** An external card belongs to a third-party service, and its data is stored in the My Day entry itself. */
export enum MyDayReferencedObjectType {
  VELMO_TASK = 0,
  VELMO_CARD = 1,
  EXTERNAL_CARD = 2,
}
