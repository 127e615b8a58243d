/*
 * Shows the path to a search result, chosen by the result's category. The components follow
 * references through the store, from the record up to its list or its board and space, and hand
 * the names they collect to the next one as `tail`. Names are thus gathered from the inside out
 * but shown from the outside in. Hooks must run on every render, so a lookup whose source record
 * is missing gets null as its id instead of being skipped.
 */
import { Lock, type LucideIcon, Users } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import {
  getSearchRecordId,
  UserSearchCategory,
  type UserSearchDocument,
} from '../../data/search/UserSearchDocument';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { NamePath } from '../../kit/text/NamePath';
import './AppHeaderSearchBreadcrumb.css';

/** Shows where a search result is. It renders nothing if a record on the way there is missing. */
export function AppHeaderSearchBreadcrumb({ searchResult }: { searchResult: UserSearchDocument }) {
  const id = getSearchRecordId(searchResult.id);
  switch (searchResult.searchCategory) {
    case UserSearchCategory.TASK:
    case UserSearchCategory.SUB_TASK:
      return <AppHeaderTaskBreadcrumb taskId={id} />;
    // Notes are looked up by the id of their task or card; there is no record of their own to
    // follow.
    case UserSearchCategory.TASK_NOTE:
      return <AppHeaderTaskNoteBreadcrumb taskId={id} />;
    case UserSearchCategory.CARD:
      return <AppHeaderCardBreadcrumb cardId={id} />;
    case UserSearchCategory.CARD_NOTE:
      // The empty tail matters: it makes the path end with the card's name, where leaving it out
      // gives the section's name.
      return <AppHeaderCardBreadcrumb cardId={id} tail={[]} />;
    // These need no record, so the path is just the fixed title.
    case UserSearchCategory.LABEL:
    case UserSearchCategory.CATEGORY:
      return <AppHeaderCategoryBreadcrumb />;
    case UserSearchCategory.TAG:
      return <AppHeaderTagBreadcrumb tagId={id} />;
    case UserSearchCategory.BOARD:
      return <AppHeaderBoardBreadcrumb boardId={id} />;
    case UserSearchCategory.TASK_ATTACHMENT:
      return <AppHeaderTaskAttachmentBreadcrumb attachmentId={id} />;
    case UserSearchCategory.CARD_ATTACHMENT:
      return <AppHeaderCardAttachmentBreadcrumb cardAttachmentId={id} />;
    case UserSearchCategory.CARD_CHECKLIST:
      return <AppHeaderCardChecklistBreadcrumb checklistId={id} />;
    case UserSearchCategory.CARD_CHECKLIST_ITEM:
      return <AppHeaderCardChecklistItemBreadcrumb checklistItemId={id} />;
  }
}

/** The texts that follow a breadcrumb's own. */
interface Tail {
  /**
   * For boards and cards, a missing tail and an empty one mean different things; for lists and
   * tasks they are the same.
   */
  tail?: readonly string[];
}

function AppHeaderCategoryBreadcrumb({ tail = [] }: Tail) {
  const { formatMessage } = useI18n();
  return <AppHeaderBreadcrumb icon={Lock} texts={[formatMessage('_.sidebar.title.my-lists'), ...tail]} />;
}

function AppHeaderTaskBreadcrumb({ taskId, tail = [] }: { taskId: string } & Tail) {
  const task = useSyncQueryModelById('task', taskId);
  const list = useSyncQueryModelById('category', task?.categoryId ?? null);
  // A missing parent is simply left out, while a missing list hides the whole breadcrumb. A
  // subtask of "Shopping" in the list "Home" shows the fixed title, "Home" and "Shopping"; its own
  // title is not part of the path.
  const parent = useSyncQueryModelById('task', task?.parentGlobalTaskId ?? null);
  return (
    list && <AppHeaderCategoryBreadcrumb tail={[list.name, ...(parent ? [parent.title] : []), ...tail]} />
  );
}

function AppHeaderTaskNoteBreadcrumb({ taskId }: { taskId: string }) {
  const task = useSyncQueryModelById('task', taskId);
  // The note lies inside the task, so the task's title is added after its list and parent.
  return task && <AppHeaderTaskBreadcrumb taskId={taskId} tail={[task.title]} />;
}

function AppHeaderTaskAttachmentBreadcrumb({ attachmentId }: { attachmentId: string }) {
  const attachment = useSyncQueryModelById('attachment', attachmentId);
  // The attachment only knows its task's id, so the task is loaded here for its title and again in
  // the task breadcrumb for its list.
  const task = useSyncQueryModelById('task', attachment?.globalTaskId ?? null);
  return task && <AppHeaderTaskBreadcrumb taskId={task.id} tail={[task.title]} />;
}

/** The board's own name is shown only if something follows it. */
function AppHeaderBoardBreadcrumb({ boardId, tail }: { boardId: string } & Tail) {
  // With the space "Work" and the board "Launch", no tail gives "Work", an empty tail gives "Work"
  // and "Launch", and the tail "Ideas" gives all three.
  const board = useSyncQueryModelById('board', boardId);
  const space = useSyncQueryModelById('space', board?.spaceId ?? null);
  return (
    board &&
    space && (
      <AppHeaderBreadcrumb icon={Users} texts={tail ? [space.name, board.name, ...tail] : [space.name]} />
    )
  );
}

function AppHeaderTagBreadcrumb({ tagId }: { tagId: string }) {
  const tag = useSyncQueryModelById('tag', tagId);
  // The empty tail makes the board's name appear, since the tag belongs to the board.
  return tag && <AppHeaderBoardBreadcrumb boardId={tag.boardId} tail={[]} />;
}

/** Ends with the section's name for the card itself, and with the card's name and `tail` for its contents. */
function AppHeaderCardBreadcrumb({ cardId, tail }: { cardId: string } & Tail) {
  const card = useSyncQueryModelById('card', cardId);
  // The section is needed even when its name isn't shown, because it leads to the board.
  const section = useSyncQueryModelById('section', card?.sectionId ?? null);
  return (
    card &&
    section && (
      <AppHeaderBoardBreadcrumb
        boardId={section.boardId}
        tail={tail ? [card.name, ...tail] : [section.name]}
      />
    )
  );
}

function AppHeaderCardAttachmentBreadcrumb({ cardAttachmentId }: { cardAttachmentId: string }) {
  const attachment = useSyncQueryModelById('cardAttachment', cardAttachmentId);
  return attachment && <AppHeaderCardBreadcrumb cardId={attachment.cardId} tail={[]} />;
}

function AppHeaderCardChecklistBreadcrumb({ checklistId }: { checklistId: string }) {
  const checklist = useSyncQueryModelById('cardChecklist', checklistId);
  return checklist && <AppHeaderCardBreadcrumb cardId={checklist.cardId} tail={[]} />;
}

function AppHeaderCardChecklistItemBreadcrumb({ checklistItemId }: { checklistItemId: string }) {
  const item = useSyncQueryModelById('checklistItem', checklistItemId);
  // Two steps lead from the item to its card, and the checklist's name is added after the card's.
  const checklist = useSyncQueryModelById('cardChecklist', item?.checklistId ?? null);
  return checklist && <AppHeaderCardBreadcrumb cardId={checklist.cardId} tail={[checklist.name]} />;
}

function AppHeaderBreadcrumb({ icon: Icon, texts }: { icon: LucideIcon; texts: readonly string[] }) {
  return (
    <span className="AppHeaderBreadcrumb">
      <Icon aria-hidden />
      <NamePath names={texts} />
    </span>
  );
}
