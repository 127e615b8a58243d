/*
 * Renders a button that toggles an emoji picker above the comment. The parent owns the open state:
 * the button, the close shortcut and a click outside only request a change through `onOpenChange`.
 * Picked emojis go to `onPick` and leave that state alone.
 */
import { Smile } from 'lucide-react';
import { useRef } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { IconButton } from '../../../kit/buttons/IconButton';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../../kit/keys/closeModalShortcut';
import { isMacOs } from '../../../kit/keys/isMacOs';
import { KeyboardShortcutsGlobalOverride } from '../../../kit/keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../../kit/keys/useKeyboardShortcut';
import { useOutSideClick } from '../../../kit/overlays/useOutSideClick';
import { EmojiPicker } from '../../../kit/pickers/emoji/EmojiPicker';
import { Tooltip2 } from '../../../kit/tooltips/Tooltip2';
import './CommentEmojiButton.css';

/** Pixels between the button and the picker, which leave the last line of the comment visible. */
const TEXT_LINE_OFFSET = 44;

interface CommentEmojiButtonProps {
  isOpen: boolean;
  onOpenChange: (isOpen: boolean) => void;
  disabled: boolean;
  /**
   * Called once for each picked emoji. An empty pick is filtered out before it gets here.
   */
  onPick: (emoji: string) => void;
}

/** Opens the emoji picker, which stays open so that several emojis can be picked. */
export function CommentEmojiButton({ isOpen, onOpenChange, disabled, onPick }: CommentEmojiButtonProps) {
  const title = useI18n().formatMessage('AddChatComment.emojiPicker');
  const button = useRef<HTMLButtonElement>(null);
  const picker = useRef<HTMLDivElement>(null);
  const close = () => onOpenChange(false);
  // Takes effect through the override that wraps the picker below.
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, close);
  // The button counts as inside. Otherwise a press on it could close the picker, and its click
  // would then open it again. While the picker is closed, there is no handler to call.
  useOutSideClick([button, picker], isOpen ? close : undefined);
  return (
    <>
      <IconButton
        ref={button}
        className="CommentEmojiButton"
        isOn={isOpen}
        size="small"
        aria-label={title}
        aria-expanded={isOpen}
        disabled={disabled}
        onClick={() => onOpenChange(!isOpen)}
      >
        <Smile aria-hidden />
      </IconButton>
      <Tooltip2 from={button} isVisible={isOpen} position="top" offset={TEXT_LINE_OFFSET} animationDelay={0}>
        <KeyboardShortcutsGlobalOverride shortcuts={[closeShortcut]}>
          <div ref={picker} className="CommentEmojiButton__picker" role="dialog" aria-label={title}>
            <EmojiPicker title={title} isMacOs={isMacOs()} onPick={(emoji) => emoji && onPick(emoji)} />
          </div>
        </KeyboardShortcutsGlobalOverride>
      </Tooltip2>
    </>
  );
}
