import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { IconButton } from '../../../kit/buttons/IconButton';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { isMacOs } from '../../../kit/keys/isMacOs';
import { SvgBoardMiniicon } from '../../../widgets/boardIcon/BoardIcon';
import { ToolbarPopover } from '../../../widgets/toolbar/ToolbarPopover';
import './TasksToolBarBoardEmoji.css';

const TOOLTIP_OFFSET = 4;

const pickerModule = new LazyModule(() => import('../../../kit/pickers/emoji/EmojiPicker'));

interface TasksToolBarBoardEmojiProps {
  emoji: string | null | undefined;
  disabled: boolean;
  /** Called without an emoji to remove the current one. */
  updateEmoji: (emoji?: string) => void;
}

export function TasksToolBarBoardEmoji({ emoji, disabled, updateEmoji }: TasksToolBarBoardEmojiProps) {
  const title = useI18n().formatMessage('TasksToolBarBoardEmoji.picker-title');
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  if (isOpen && disabled) setIsOpen(false);
  const picker = useLazyModule(pickerModule, isOpen);
  const content = emoji ? (
    <span className="TasksToolBarBoardEmoji__emoji">{emoji}</span>
  ) : (
    <SvgBoardMiniicon />
  );

  if (disabled) return <span className="TasksToolBarBoardEmoji">{content}</span>;
  return (
    <span className="TasksToolBarBoardEmoji">
      <IconButton ref={button} aria-label={title} aria-expanded={isOpen} onClick={() => setIsOpen(!isOpen)}>
        {content}
      </IconButton>
      {picker && (
        <ToolbarPopover
          from={button}
          label={title}
          isVisible={isOpen}
          offset={TOOLTIP_OFFSET}
          onClose={() => setIsOpen(false)}
        >
          <picker.EmojiPicker
            title={title}
            currentValue={emoji}
            isMacOs={isMacOs()}
            onPick={(picked) => {
              setIsOpen(false);
              updateEmoji(picked);
            }}
          />
        </ToolbarPopover>
      )}
    </span>
  );
}
