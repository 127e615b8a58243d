/*
 * Renders the comment field under a card's feed and connects it to posting, drafts, mentions and
 * emojis. A submit from the editor closes the emoji picker and hands the content to
 * `useSubmitComment`, which converts it, posts it through `onAdd` and then clears it from the
 * editor. The card's draft goes to the editor's root, so unsent text outlasts the field. The box
 * element is shared by the press handler, which moves the focus into the editor, and by the
 * mention menu, which opens above it.
 */
import { ArrowDown, AtSign } from 'lucide-react';
import { type MouseEvent, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useAuthUserDetailsSelector } from '../../../auth/useAuthUserDetailsSelector';
import { IconButton } from '../../../kit/buttons/IconButton';
import { RichTextEditor } from '../../../kit/fields/richText/RichTextEditor';
import { SharingAvatar } from '../../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../../kit/media/SharingAvatarSize';
import { CommentEmojiButton } from './CommentEmojiButton';
import { CommentMentions } from './CommentMentions';
import { SendCommentButton } from './SendCommentButton';
import { useCommentDraft } from './useCommentDraft';
import { type AddComment, useSubmitComment } from './useSubmitComment';
import './AddChatComment.css';

interface AddChatCommentProps {
  cardId: string;
  boardId: string | null;
  autoFocus: boolean;
  /**
   * Turns off the editor and the mention, emoji and send buttons. The arrow to the new messages
   * keeps working.
   */
  readonly: boolean;
  /**
   * Must reject if posting fails, because `useSubmitComment` clears the text as soon as the
   * promise resolves.
   */
  onAdd: AddComment;
  /**
   * Called only while the emoji picker is closed. Otherwise Escape in the editor closes the picker
   * first.
   */
  onEscape: () => void;
  /** Shows an arrow that leads to the messages below the visible part of the feed. */
  hasNewMessages: boolean;
  onNewMessagesIconClick: () => void;
}

/** The box looks like a single field, so a press on its empty parts starts the comment. */
function focusEditor(event: MouseEvent<HTMLElement>) {
  // React events bubble through the component tree, so a press in a menu that is rendered in a
  // portal would arrive here too. `contains` checks the DOM tree instead and drops it.
  const target = event.target as Element;
  if (!event.currentTarget.contains(target) || target.closest('button, [contenteditable]')) return;
  // The browser's default action follows the handler and would take the focus away from the editor
  // again.
  event.preventDefault();
  event.currentTarget.querySelector<HTMLElement>('[contenteditable=true]')?.focus();
}

/** The comment field under a card's feed. */
export function AddChatComment({
  cardId,
  boardId,
  autoFocus,
  readonly,
  onAdd,
  onEscape,
  hasNewMessages,
  onNewMessagesIconClick,
}: AddChatCommentProps) {
  const { formatMessage } = useI18n();
  const user = useAuthUserDetailsSelector(['name', 'email', 'profilePicture']);
  const box = useRef<HTMLDivElement>(null);
  // Kept here rather than in the emoji button, because submitting and Escape in the editor close
  // the picker too.
  const [isEmojiPickerOpen, setIsEmojiPickerOpen] = useState(false);
  const { submit, isSubmitting } = useSubmitComment(cardId, onAdd);

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the handler only helps the pointer
    <div ref={box} className="AddChatComment" onMouseDown={focusEditor}>
      {hasNewMessages && (
        <div className="AddChatComment__newMessages">
          <IconButton
            aria-label={formatMessage('AddChatComment.newMessages')}
            onClick={onNewMessagesIconClick}
          >
            <ArrowDown aria-hidden />
          </IconButton>
        </div>
      )}
      <RichTextEditor.Root
        onSubmit={(content, clear) => {
          // The picker would cover the new comment.
          setIsEmojiPickerOpen(false);
          // The promise can be dropped, since `submit` catches a failed post itself and reports it
          // in a toast.
          void submit(content, clear);
        }}
        draft={useCommentDraft(cardId)}
      >
        <div className="AddChatComment__row">
          <SharingAvatar
            name={user?.name || user?.email || ''}
            imageUrl={user?.profilePicture}
            size={SharingAvatarSize.BOARD_TOOLBAR_BUTTON_SIZE}
          />
          <RichTextEditor.Editor
            placeholder={formatMessage('AddChatComment.addComment')}
            autoFocus={autoFocus}
            readonly={readonly}
            onEscape={isEmojiPickerOpen ? () => setIsEmojiPickerOpen(false) : onEscape}
          />
        </div>
        <div className="AddChatComment__tools">
          <CommentMentions boardId={boardId} from={box}>
            {(isOpen, insertTrigger) => (
              <IconButton
                size="small"
                aria-label={formatMessage('AddChatComment.mention')}
                isOn={isOpen}
                disabled={readonly}
                onClick={insertTrigger}
              >
                <AtSign aria-hidden />
              </IconButton>
            )}
          </CommentMentions>
          <RichTextEditor.EditorContext>
            {(_, insertText) => (
              <CommentEmojiButton
                isOpen={isEmojiPickerOpen}
                onOpenChange={setIsEmojiPickerOpen}
                disabled={readonly}
                onPick={insertText}
              />
            )}
          </RichTextEditor.EditorContext>
          <SendCommentButton isSubmitting={isSubmitting} disabled={readonly} />
        </div>
      </RichTextEditor.Root>
    </div>
  );
}
