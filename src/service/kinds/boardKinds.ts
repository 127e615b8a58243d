/*
 * Defines the records of shared workspaces as data: for each kind, its fields with their schemas,
 * defaults and writers, how it is removed, and which records it needs. The `belongsTo` functions
 * link the kinds into a tree, from a checklist item through its checklist, card, section and board
 * up to the space. None of them passes its own `parentOf`, so `defineKind` takes the first key of
 * `belongsTo` as the parent. The order of those keys therefore matters as soon as there are two.
 */
import { z } from 'zod';
import {
  BasicStatus,
  BoardStatus,
  BoardView,
  CardStatus,
  CheckboxMode,
  ChecklistItemStatus,
  SectionStatus,
} from './enums';
import {
  archivedByStatus,
  creationDate,
  defineKind,
  fixed,
  flag,
  id,
  keyOf,
  perUser,
  plain,
  plainObject,
  position,
  type RecordData,
  removedByStatus,
  serviceOwned,
  timed,
  timedSet,
  typed,
} from './RecordKind';
import { dateText, emoji, itemName, json, name, tagName, text, title } from './texts';

/**
 * Spaces are the root of the tree: they have no `belongsTo`, so their parent is null, and without
 * a `removal` they can't be removed. Pushes can edit the name or the metadata, for example, but
 * not `members`.
 */
export const spaceKind = defineKind(
  'space',
  {
    name: typed(plain(name, '')),
    description: typed(plain(text, '')),
    creationDate,
    spaceType: plain(z.enum(['WORK', 'FAMILY']), 'WORK'),
    members: serviceOwned({}),
    metadata: timed(plainObject.nullable(), null),
    aiFeaturesEnabled: serviceOwned(true),
    aiFeatureConsent: plain(flag, false),
    userInfoLastUpdateDate: serviceOwned(null),
    showCheckboxForCards: serviceOwned(CheckboxMode.EVERYWHERE),
  },
  { isCreatedByService: true },
);

/**
 * The order of the entries is the order of the columns, and each becomes an object such as `{
 * name: 'title', visible: true, width: 344 }`. It serves as a `clientDefault`, so a changed width
 * or order here would make the value that clients push look like an edit.
 */
const DEFAULT_TABLE_VIEW_CONFIG = {
  columns: Object.entries({
    title: 344,
    assignees: 100,
    startDate: 100,
    dueDate: 100,
    duration: 100,
    tags: 120,
    attachments: 100,
  }).map(([name, width]) => ({ name, visible: true, width })),
};

/**
 * With a single status given to `archivedByStatus`, `removedValue` and `archivedValue` are both
 * `ARCHIVED` (1). A removed board is thus always an archived one that can be restored; there is no
 * deleted status.
 */
export const boardKind = defineKind(
  'board',
  {
    name: typed(timed(name, '')),
    description: typed(timed(text.nullable(), null)),
    emoji: timed(emoji.nullable(), null),
    position: timed(position, null),
    status: timed(z.enum(BoardStatus), BoardStatus.ACTIVE),
    webPreferredView: timed(z.enum(BoardView), BoardView.KANBAN),
    // Missing until a user chooses columns; until then clients show their default columns.
    tableViewConfig: {
      ...timed(plainObject.nullable(), undefined),
      clientDefault: DEFAULT_TABLE_VIEW_CONFIG,
    },
    calendarViewConfig: timed(plainObject.nullable(), null),
    activityNotificationConfig: perUser(plainObject.nullable(), null, { isTimed: true }),
    spaceId: serviceOwned(null),
    creationDate,
    isPrivate: serviceOwned(false),
    members: serviceOwned({}),
    customPermissions: serviceOwned(null),
    publicViewUrl: serviceOwned(null),
    emailToBoardAddress: serviceOwned(null),
    emailToBoardDefaultSection: serviceOwned(null),
  },
  {
    isCreatedByService: true,
    removal: archivedByStatus(BoardStatus.ARCHIVED),
    belongsTo: (board) => [keyOf('space', board.spaceId)],
  },
);

export const sectionKind = defineKind(
  'section',
  {
    boardId: fixed(id, null),
    creationDate,
    name: typed(timed(name, '')),
    position: timed(position, null),
    status: timed(z.enum(SectionStatus), SectionStatus.ACTIVE),
  },
  {
    removal: archivedByStatus(SectionStatus.ARCHIVED),
    belongsTo: (section) => [keyOf('board', section.boardId)],
  },
);

/**
 * Unlike a section's `boardId`, which is fixed on creation, a tag's is timed, so a push can change
 * it and thereby the tag's parent.
 */
export const tagKind = defineKind(
  'tag',
  {
    boardId: timed(id, null),
    creationDate,
    name: typed(timed(tagName, '')),
    color: timed(text, ''),
    position: timed(position, null),
    status: timed(z.enum(BasicStatus), BasicStatus.ACTIVE),
  },
  {
    removal: removedByStatus(BasicStatus.DELETED),
    belongsTo: (tag) => [keyOf('board', tag.boardId)],
  },
);

/**
 * Pushes can neither create nor change a custom field: every field is owned by the service, except
 * `creationDate`, which only a creating push could write. `name` and `properties` are still timed,
 * so they carry `nameUpdateTime` and `propertiesUpdateTime`.
 */
export const customFieldKind = defineKind(
  'customField',
  {
    boardId: serviceOwned(null),
    creationDate,
    name: serviceOwned('', { isTimed: true }),
    position: serviceOwned(null),
    properties: serviceOwned(null, { isTimed: true }),
    status: serviceOwned(BasicStatus.ACTIVE),
    type: serviceOwned('TEXT'),
  },
  {
    isCreatedByService: true,
    removal: removedByStatus(BasicStatus.DELETED),
    belongsTo: (field) => [keyOf('board', field.boardId)],
  },
);

/**
 * Accepts any JSON value, but if it has a `date` that isn't null, that must be a valid date text.
 * Null and values without a `date` pass, so the other types of custom field aren't affected.
 */
const customValue = json.refine((value) => {
  const date = (value as { readonly date?: unknown } | null)?.date;
  return date == null || dateText.safeParse(date).success;
});

/** The parts of a custom value that people can read, in the order in which they read them. */
const READABLE_PARTS = [
  ...['text', 'number', 'amount', 'currency', 'unit', 'email', 'phone', 'displayName', 'url'],
  ...['date', 'rating', 'progress', 'dropdownOption'],
];

/** A chosen option is described by its ID, because its name is a property of the custom field. */
function describeCustomValue(value: unknown): string {
  // A null value becomes an empty object and so an empty text. Missing or null parts become empty
  // arrays, which `flatMap` drops, so no stray spaces appear: `{ currency: 'EUR', amount: 5 }`
  // gives `5 EUR`, in the order of `READABLE_PARTS`.
  const parts = (value ?? {}) as RecordData;
  return READABLE_PARTS.flatMap((part) => parts[part] ?? []).join(' ');
}

/**
 * Needs both its card and its custom field to exist, but only the card, as the first key, is its
 * parent. It has no status and can't be removed by itself.
 */
export const customFieldValueKind = defineKind(
  'customFieldValue',
  {
    cardId: fixed(id, null),
    customFieldId: fixed(id, null),
    value: typed(plain(customValue, null), describeCustomValue),
    userInfoLastUpdateDate: serviceOwned(0),
  },
  {
    belongsTo: (value) => [keyOf('card', value.cardId), keyOf('customField', value.customFieldId)],
  },
);

/**
 * User IDs are checked only as texts, not against the pattern of `id`.
 */
const userIds = z.array(text);

/**
 * Both `ARCHIVED` (1) and `DELETED` (2) hide a card. The order of the arguments of
 * `archivedByStatus` matters: the first is the status from which a card can be restored, the last
 * is what the service writes to remove it. `isChecked` is separate from the status, so a checked
 * card stays visible.
 */
export const cardKind = defineKind(
  'card',
  {
    sectionId: timed(id, null),
    name: typed(timed(title, '')),
    note: typed(timed(text, '')),
    description: typed(timed(text, '')),
    status: timed(z.enum(CardStatus), CardStatus.ACTIVE),
    isChecked: timed(flag, false),
    position: timed(position, null),
    dueDate: timed(dateText.nullable(), null),
    startDate: timed(dateText.nullable(), null),
    userReminders: perUser(z.array(plainObject).nullable(), [], { isTimed: true }),
    tags: timedSet(z.array(id), []),
    owners: timedSet(userIds, []),
    recurrence: timed(plainObject.nullable(), null),
    creationDate,
    // Clients can only reset these two fields, to mark the card as read.
    hasUnreadActivity: perUser(z.literal(false), false),
    unreadChatMentionCount: perUser(z.literal(0), 0),
  },
  {
    removal: archivedByStatus(CardStatus.ARCHIVED, CardStatus.DELETED),
    belongsTo: (card) => [keyOf('section', card.sectionId)],
  },
);

export const cardChecklistKind = defineKind(
  'cardChecklist',
  {
    cardId: timed(id, null),
    creationDate,
    name: typed(timed(itemName, '')),
    position: timed(position, null),
    status: timed(z.enum(BasicStatus), BasicStatus.ACTIVE),
    hideCheckedItems: timed(z.literal([0, 1]), 0),
    isCollapsed: timed(z.literal([0, 1]), 0),
  },
  {
    removal: removedByStatus(BasicStatus.DELETED),
    belongsTo: (checklist) => [keyOf('card', checklist.cardId)],
  },
);

/**
 * Here the status also holds the check mark, so only `DELETED` (2) counts as removed, while
 * `CHECKED` (1) doesn't. That number means deleted in `BasicStatus`, so the two enums can't be
 * swapped.
 */
export const checklistItemKind = defineKind(
  'checklistItem',
  {
    checklistId: timed(id, null),
    creationDate,
    name: typed(timed(itemName, '')),
    position: timed(position, null),
    status: timed(z.enum(ChecklistItemStatus), ChecklistItemStatus.UNCHECKED),
    dueDate: timed(dateText.nullable(), null),
    owners: timedSet(userIds.nullable(), null),
  },
  {
    removal: removedByStatus(ChecklistItemStatus.DELETED),
    belongsTo: (item) => [keyOf('cardChecklist', item.checklistId)],
  },
);

export const cardAttachmentKind = defineKind(
  'cardAttachment',
  {
    cardId: fixed(id, null),
    creationDate,
    displayName: typed(plain(text, '')),
    duration: plain(z.number().nullable(), null),
    fileSize: plain(z.number().nullable(), null),
    mimeType: plain(text.nullable(), null),
    url: plain(text, ''),
    type: plain(z.enum(['upload', 'dropbox', 'google_drive', 'box', 'onedrive']), 'upload'),
    status: timed(z.enum(BasicStatus), BasicStatus.ACTIVE),
    embedUrl: timed(text.nullable(), null),
  },
  {
    removal: removedByStatus(BasicStatus.DELETED),
    belongsTo: (attachment) => [keyOf('card', attachment.cardId)],
  },
);

/**
 * Belongs to a space, yet has the scope of the user who creates it rather than that of the space,
 * because `owner` is `user`.
 */
export const userCustomViewKind = defineKind(
  'userCustomView',
  {
    spaceId: fixed(id, null),
    creationDate,
    name: typed(timed(name, '')),
    position: timed(position, null),
    status: timed(z.enum(BasicStatus), BasicStatus.ACTIVE),
    metadata: timed(plainObject.nullable(), null),
  },
  {
    owner: 'user',
    removal: removedByStatus(BasicStatus.DELETED),
    belongsTo: (view) => [keyOf('space', view.spaceId)],
  },
);
