/*
 * Shows the section a card is in and opens the dialog for moving it elsewhere. The section's name
 * is looked up by ID, and the dialog answers through its close callback. A move within the board
 * arrives here as a result and goes to `onChange`, while a move to another board is handled
 * entirely by `onMoveToAnotherBoard`.
 */
import { CornerDownRight } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { CardButton } from '../../../kit/buttons/tools/CardButton';
import { MoveSectionModal, type MoveSectionModalProps } from './MoveSectionModal';

export interface CardSectionData extends Pick<MoveSectionModalProps, 'onMoveToAnotherBoard'> {
  sectionId: string;
  /** Called with another section of the same board. */
  onChange: (sectionId: string) => void;
}

interface MoveSectionButtonProps extends CardSectionData {
  /** "board" shows the section's name, and "myday" only the word "Section". */
  theme?: 'myday' | 'board' | undefined;
  disabled?: boolean | undefined;
  onClick?: (() => void) | undefined;
}

export function MoveSectionButton({
  sectionId,
  theme = 'myday',
  disabled = false,
  onChange,
  onMoveToAnotherBoard,
  onClick,
}: MoveSectionButtonProps) {
  const text = useI18n().formatMessage('_.section');
  const section = useSyncQueryModelById('section', sectionId);
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  // Drops the open state in the same render pass in which the button becomes disabled, so that the
  // dialog neither stays open nor returns later.
  if (disabled && isOpen) setIsOpen(false);
  // Without a name, because of the theme or because the section isn't found, the button falls back
  // to its visible "Section" label.
  const name = theme === 'board' ? section?.name : undefined;
  return (
    <>
      <CardButton
        ref={button}
        disabled={disabled}
        isEmptyState={!name}
        icon={<CornerDownRight className="rtl-mirror-icon" aria-hidden />}
        onClick={() => {
          onClick?.();
          setIsOpen(true);
        }}
      >
        <span className={name ? 'u-visually-hidden' : undefined}>{text}</span>
        {name && (
          <span className="u-cut" dir="auto" data-private="lipsum">
            {name}
          </span>
        )}
      </CardButton>
      <MoveSectionModal
        isVisible={isOpen}
        fromRef={button}
        initialSectionId={sectionId}
        onMoveToAnotherBoard={onMoveToAnotherBoard}
        onClose={(result) => {
          setIsOpen(false);
          // The result is undefined when the dialog is dismissed, when the current section is
          // picked again and after a move to another board, so none of these calls `onChange`.
          if (result) onChange(result.sectionId);
        }}
      />
    </>
  );
}
