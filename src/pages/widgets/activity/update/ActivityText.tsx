import { useAtomValue } from 'jotai';
import type { ReactNode } from 'react';
import { Link, useLocation } from 'react-router';
import type { ActivityItem } from '../../../data/activity/ActivityUpdate';
import { boardSelectors } from '../../../data/boards/boardSelectors';
import { useSyncBoardMembers } from '../../../data/members/useSyncBoardMembers';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { LinkifiedText } from '../../../kit/text/LinkifiedText';
import { getBoardUrl, getCardUrl } from '../../../navigation/routes/urls';
import { getSafeFileUrl } from '../../attachments/fileKinds';
import './ActivityText.css';

interface ItemOptions {
  /** The board whose members' current names are shown. Without it, the names stored in the update are. */
  boardId: string | null;
  /** Whether a person wrote the text. People and groups are then shown as mentions. */
  isComment: boolean;
  /** Whether a card opens with the board's activity drawer behind it. */
  isViaActivity: boolean;
  /** Whether a card opens with its chat. */
  opensChat: boolean;
  /** Called when the user follows a link to a board, a card or an attachment. */
  onNavigate: (() => void) | undefined;
}

interface ItemProps extends ItemOptions {
  item: ActivityItem;
}

/** The sentence of an activity update, or the text of a comment. */
export function ActivityText({ items, ...options }: ItemOptions & { items: readonly ActivityItem[] }) {
  return (
    <span className="ActivityText" dir="auto" data-private="lipsum">
      {items.map((item, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the items of an update never change
        <Item key={index} item={item} {...options} />
      ))}
    </span>
  );
}

function Item(props: ItemProps) {
  const { item } = props;
  switch (item.type) {
    case 'user':
    case 'userGroup':
      return <ItemUser {...props} />;
    case 'card':
      return <ItemCard {...props} />;
    case 'board':
      return <ItemBoard {...props} />;
    case 'cardAttachment':
      return <ItemAttachment {...props} />;
    case 'section':
    case 'tag':
      return <ItemWithCurrentName kind={item.type} item={item} />;
    case 'cardChecklist':
    case 'checklistItem':
      return <Name>{item.text}</Name>;
    default:
      return <LinkifiedText text={item.text} />;
  }
}

function Name({ children }: { children: ReactNode }) {
  return <bdi className="ActivityText__name">{children}</bdi>;
}

function ItemUser({ item, boardId, isComment }: ItemProps) {
  const { members } = useSyncBoardMembers(boardId);
  const name = members.get(item.id ?? '')?.name || item.text;
  return isComment ? <bdi className="ActivityText__mention">@{name}</bdi> : <Name>{name}</Name>;
}

function ItemWithCurrentName({ kind, item }: { kind: 'section' | 'tag'; item: ActivityItem }) {
  return <Name>{useSyncQueryModelById(kind, item.id ?? null)?.name || item.text}</Name>;
}

function ItemCard({ item: { id, text }, isViaActivity, opensChat, onNavigate }: ItemProps) {
  const { search } = useLocation();
  const boardId = useAtomValue(boardSelectors.idByCardId(id ?? ''));
  if (!id || !boardId) return <Name>{text}</Name>;
  return (
    <Link
      className="ActivityText__link"
      to={getCardUrl(search, boardId, id, isViaActivity, opensChat)}
      onClick={onNavigate}
    >
      <Name>{text}</Name>
    </Link>
  );
}

function ItemBoard({ item, onNavigate }: ItemProps) {
  const { search } = useLocation();
  const board = useSyncQueryModelById('board', item.id ?? null);
  if (!board) return <Name>{item.text}</Name>;
  return (
    <Link className="ActivityText__link" to={getBoardUrl(search, board.id)} onClick={onNavigate}>
      <Name>{board.name || item.text}</Name>
    </Link>
  );
}

function ItemAttachment({ item, onNavigate }: ItemProps) {
  const attachment = useSyncQueryModelById('cardAttachment', item.id ?? null);
  const url = attachment && getSafeFileUrl(attachment);
  if (!url) return <Name>{item.text}</Name>;
  return (
    <a className="ActivityText__link" href={url} target="_blank" rel="noreferrer" onClick={onNavigate}>
      <Name>{item.text}</Name>
    </a>
  );
}
