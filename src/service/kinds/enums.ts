// These numbers are part of the wire format and of stored records, so they must never change.

/** Used by both boards and grocery boards. */
export enum BoardStatus {
  ACTIVE = 0,
  ARCHIVED = 1,
}

export enum SectionStatus {
  ACTIVE = 0,
  ARCHIVED = 1,
}

export enum CardStatus {
  ACTIVE = 0,
  ARCHIVED = 1,
  DELETED = 2,
}

export enum ChecklistItemStatus {
  UNCHECKED = 0,
  CHECKED = 1,
  DELETED = 2,
}

export enum GroceryCardStatus {
  ACTIVE = 0,
  ARCHIVED = 1,
  DELETED = 2,
  CHECKED = 3,
}

/** The status of tags, custom fields, checklists, card attachments and custom views. */
export enum BasicStatus {
  ACTIVE = 0,
  DELETED = 1,
}

export enum MyDayEntryStatus {
  UNCHECKED = 0,
  CHECKED = 1,
}

export enum MyDayVisibility {
  DEFAULT = 0,
  PINNED = 1,
  DISMISSED = 2,
  AUTO_DISMISSED = 3,
}

export enum MyDayObjectType {
  TASK = 0,
  CARD = 1,
  EXTERNAL = 2,
}

export enum BoardView {
  KANBAN = 0,
  TABLE = 1,
  CALENDAR = 2,
  TIMELINE = 3,
}

/** Where the cards of a workspace show their checkbox. */
export enum CheckboxMode {
  NEVER = 0,
  INSIDE_CARD = 1,
  EVERYWHERE = 2,
}

export enum FormStatus {
  PUBLISHED = 0,
  DRAFT = 1,
  ARCHIVED = 2,
}

/** The status of a feed entry or notification. */
export enum UpdateStatus {
  ACTIVE = 0,
  INTERACTED = 1,
  DELETED = 2,
}
