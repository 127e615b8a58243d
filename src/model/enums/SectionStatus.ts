/**
 * State of a section, which can be archived but has no deleted value.
 */
export enum SectionStatus {
  ACTIVE = 0,
  ARCHIVED = 1,
}
