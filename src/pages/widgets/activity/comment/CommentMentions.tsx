import { type ReactNode, type RefObject, useMemo } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { USER_GROUP_MENTIONS } from '../../../../model/config/USER_GROUP_MENTIONS';
import { useSyncBoardMembers } from '../../../data/members/useSyncBoardMembers';
import { RichTextEditor } from '../../../kit/fields/richText/RichTextEditor';
import { TeamMemberBox } from '../../members/TeamMemberBox';

interface MentionChoice {
  id: string;
  name: string;
  /** The second line of the row. For a group it says who belongs to it. */
  email: string;
  profilePicture?: string | null | undefined;
}

interface CommentMentionsProps {
  boardId: string | null;
  /** The element above which the menu opens. */
  from: RefObject<HTMLElement | null>;
  children?: (isOpen: boolean, insertTrigger: () => void) => ReactNode;
}

const renderChoice = (choice: MentionChoice) => <TeamMemberBox member={choice} />;

/** The mention menu of a comment editor: the groups, then the board's members. */
export function CommentMentions({ boardId, from, children }: CommentMentionsProps) {
  const { formatMessage } = useI18n();
  const { members } = useSyncBoardMembers(boardId);
  const choices = useMemo(
    (): MentionChoice[] => [
      ...USER_GROUP_MENTIONS.map((id) => ({
        id,
        name: formatMessage(`_.mentionGroups.${id}.title`),
        email: formatMessage(`_.mentionGroups.${id}.subtitle`),
      })),
      ...[...members.values()].map(({ publicUserId, name, email, profilePicture }) => ({
        id: publicUserId,
        name: name || email,
        email,
        profilePicture,
      })),
    ],
    [formatMessage, members],
  );
  return (
    <RichTextEditor.Mentions
      from={from}
      label={formatMessage('AddChatComment.mention')}
      items={choices}
      renderItem={renderChoice}
    >
      {children}
    </RichTextEditor.Mentions>
  );
}
